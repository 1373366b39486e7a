/** The colours of the whole interface, as CSS variables that every view sets on its root element. */
export type ThemeCode = 'DEFAULT_BLUE' | 'CONSTR_YELLOW' | 'TEST_ONLY'
/**
 * Independent of ThemeCode: the colour table below has no column for a style, so either can change
 * without the other. The codes look alike but do not mix, as "DEFAULT" is a style and
 * "DEFAULT_BLUE" a theme.
 */
export type ThemeStyle = 'DEFAULT' | 'FLAT'
/**
 * Keys are the full CSS names with their leading "--", ready to be written into a style. Values
 * are the texts of the table as they stand: hex colours in mixed case, but also "transparent", so
 * code that takes a colour apart must not count on a "#". As the keys are plain strings, the
 * compiler does not notice a misspelled variable.
 */
export type ThemeVariables = Readonly<Record<string, string>>

/**
 * The names are for display, the codes are what themeColors is keyed by. The order here documents
 * the columns of the table but does not choose them: the column numbers stand in themeColors, so
 * moving an entry here alone changes no colour. A theme left out of this list would still compile,
 * but the test, which runs over the list, would not check its colours.
 */
export const themeList: readonly { name: string; code: ThemeCode }[] = [
  { name: '默认蓝色', code: 'DEFAULT_BLUE' },
  { name: '工程-黄黑', code: 'CONSTR_YELLOW' },
  { name: '测试专业主题', code: 'TEST_ONLY' },
]

/** Two looks of cards and boxes, whatever the colours: rounded with shadows, or edge to edge with thin lines. */
export const themeStyleList: readonly { name: string; code: ThemeStyle }[] = [
  { name: '默认风格', code: 'DEFAULT' },
  { name: '扁平风格', code: 'FLAT' },
]

// Variable, then its colour in each theme, in the order of themeList.
const table = `
--Shell                          #5582f3     #161616     #896e00
--Brand                          #5582f3     #FFC621     #f9382b
--Brand-Secondary                #f9f9f9     #FBCE85     #f9382b
--Shell-Background               #e2e7ef     #e2e7ef     #fff8f1
--Container-Background           #ffffff     #ffffff     #fff7d5
--Boxed-Background               #f9f9f9     #fffdf1     #ffe787
--Boxed-Background-ERR           #fff3f1     #fff3f1     #a9c0fa
--Icon                           #666666     #666666     #e6d5ff
--Icon-Listed                    #0237bd     #2260D2     #059B75
--Icon-Hint                      #999999     #666666     #48B69A
--Icon-Nested-Action             #7b9ef7     #666666     #FFD500
--Badge-hint                     #5582f3     #FFC621     #00481f
--Badge-highlight                #dc1b0e     #f98a2b     #f3c655
--Derived-control                #a7b5d3     #d8b883     #e6d5ff
--List-Selection                 #e2eaff     #faee9d     #cfb1ff
--List-Hover                     #d5ddff     #ffefb1     #9d61ff
--Container-Borders              transparent transparent #ffd8d5
--List-Border                    #efefef     #efefef     #ffd8d5
--TH-background                  #f4f4f4     #f4f4f4     #ff8f87
--TR-Sum-background              #FFF8E1     #FFF8E1     #EAFFE1
--Btn-background                 #ffffff     #ffffff     #c1c7cd
--Btn-border                     #5582f3     #FFC621     #6181ff
--Btn-Font                       #5582f3     #FFC621     #ffd5b1
--SBtn-background                #ffffff     #ffffff     #F4A6D4
--SBtn-border                    #5582f3     #FFC621     #cccccc
--SBtn-Font                      #5582f3     #FFC621     #a11368
--PBtn-background                #5582f3     #FFC621     #E62D9D
--PBtn-border                    #5582f3     #FFC621     #E62D9D
--PBtn-Font                      #ffffff     #ffffff     #632a2a
--Btn-Font-Hover                 #3987ED     #FFC05A     #FF7D73
--PBtn-background-Hover          #3987ED     #FFC05A     #FF7D73
--Obj-Bkg-Top                    #F7F8FA     #F7F8FA     #847545
--Obj-Bkg-Bottom                 #DEE6FB     #DEE6FB     #859A85
--Required-promote               #CC0000     #CC0000     #27A590
--Chips-border                   #efefef     #efefef     #FF9933
--Input-icon                     #333333     #333333     #A9CD11
--Input-underline                #cccccc     #3d4653     #F0EC46
--Headings                       #333333     #333333     #7E735F
--Subtitle                       #999999     #999999     #647C64
--Label                          #666666     #666666     #FFBB00
--Body                           #333333     #333333     #10893E
--Empty-text                     #c6c6c6     #c6c6c6     #61d5ff
--Hint                           #c8c8c8     #c8c8c8     #cfb1ff
--Disabled                       #697077     #697077     #0edc36
--Kpi                            #667aab     #776752     #61ffe9
--Kpi-zero                       #c6c6c6     #c6c6c6     #61d5ff
--Kpi-highlight                  #5582f3     #FFC621     #001b89
--Sum-value                      #EE854E     #EE854E     #4FEDE9
--Nav-icon                       #5582f3     #FFC621     #2bf9dc
--Shell-Text                     #f9f9f9     #f9f9f9     #b1fff4
--Hyperlink                      #5582f3     #FFC621     #7f43e1
--Stat-Success                   #00b825     #00b825     #008977
--Stat-Alert                     #f98a2b     #f98a2b     #896e00
--Stat-Error                     #dc1b0e     #dc1b0e     #894000
--Stat-Waiting                   #124DE0     #124DE0     #124DE0
--Stat-Special                   #7E56F4     #7E56F4     #7E56F4
--Stat-Normal                    #01CFD9     #01CFD9     #01CFD9
--Stat-Second                    #7B9EF7     #7B9EF7     #7B9EF7
--color_doc_status_FONT          #333333     #333333     #f9f9f9
--color_doc_status_DRAFT         #f2efe6     #f2efe6     #ABA289
--color_doc_status_SUBMITTED     #f1f3de     #f1f3de     #ABB07E
--color_doc_status_APPROVED      #dee8f3     #dee8f3     #839FBD
--color_doc_status_NOT_START     #dee8f3     #dee8f3     #839FBD
--color_doc_status_DEPART        #ddeeee     #ddeeee     #DDEEEE
--color_doc_status_INPRG         #def3e6     #def3e6     #86C69E
--color_doc_status_FOLLOWING     #def3e6     #def3e6     #86C69E
--color_doc_status_REJECTED      #ff8d7e     #ff8d7e     #C64939
--color_doc_status_REASSIGN      #f3dede     #f3dede     #B88E8E
--color_doc_status_WRD           #f3dede     #f3dede     #B88E8E
--color_doc_status_PRECANCEL     #c0c0c0     #c0c0c0     #777676
--color_doc_status_CANCEL        #e0e0e0     #e0e0e0     #979696
--color_doc_status_CANCELED      #e0e0e0     #e0e0e0     #979696
--color_doc_status_ACCEPTED      #C8F3C4     #C8F3C4     #8AD982
--color_doc_status_QUALIFIED     #C8F3C4     #C8F3C4     #8AD982
--color_doc_status_WSCH          #dbddab     #dbddab     #A3A55F
--color_doc_status_WMATL         #f1f2df     #f1f2df     #B5B78F
--color_doc_status_WPCOND        #ffe0aa     #ffe0aa     #B68E49
--color_doc_status_WPC           #ffe0aa     #ffe0aa     #B68E49
--color_doc_status_WPREV         #D0F5F4     #D0F5F4     #82CCC9
--color_doc_status_COMPLETED     #c0f9ff     #c0f9ff     #6EF2FE
--color_doc_status_PREWIN        #c0f9ff     #c0f9ff     #6EF2FE
--color_doc_status_REWORK        #efddff     #efddff     #6EF2FE
--color_doc_status_PAUSE         #D6CAB9     #D6CAB9     #9E8B71
--color_doc_status_HOLD          #B7A893     #B7A893     #7C6B54
--color_doc_status_PRECLOSED     #e0ffea     #e0ffea     #83FFAD
--color_doc_status_CLOSED        #95C1BA     #95C1BA     #4A8A7F
--color_doc_status_WIN           #95C1BA     #95C1BA     #4A8A7F
--color_doc_status_UNABLE        #EBC8D8     #EBC8D8     #C77D9F
--color_doc_status_LOSE          #EBC8D8     #EBC8D8     #C77D9F
--color_doc_status_REPORTED      #c0f9ff     #c0f9ff     #5EEFFD
--color_doc_status_RETAINING     #B7ACC4     #B7ACC4     #4D3469
--color_doc_status_RETAINED      #9383A6     #9383A6     #61497C
--color_doc_status_CLOSED-AUTO   #95C1BA     #95C1BA     #95C1BA
--color_doc_status_CLOSED-WO     #95C1BA     #95C1BA     #95C1BA
--color_doc_status_CLOSED-MANUAL #95C1BA     #95C1BA     #95C1BA
--color_doc_status_PENDING       #dee8f3     #dee8f3     #dee8f3
--color_doc_status_WO            #def3e6     #def3e6     #def3e6
--color_doc_status_SR            #def3e6     #def3e6     #def3e6
`

/**
 * Each row becomes its cells: "--Shell   #5582f3   #161616   #896e00" gives the name at 0 and the
 * three colours at 1 to 3. The trim comes first because the text begins and ends with a line
 * break, which would otherwise add rows with an empty name, and a stray ":" to the style text. Any
 * run of blanks parts two cells, so the padding is free, but a colour may not hold a blank itself:
 * "rgb(0, 0, 0)" would fall apart and push the later columns along.
 */
const rows = table
  .trim()
  .split('\n')
  .map((row) => row.split(/ +/))
/**
 * Columns count from 1, since 0 is the variable's name: colours(2) takes "#161616" for "--Shell".
 * The order of the rows is kept, and with it the order in the style text. Of two rows with the
 * same name the later colour wins without notice. A row that is too short gives an empty colour,
 * which the test reports, as it accepts only six-digit hex values and "transparent".
 */
const colours = (column: number): ThemeVariables =>
  Object.fromEntries(rows.map((row) => [row[0] ?? '', row[column] ?? '']))

/**
 * Built once, when the module loads; all callers share these objects, and Readonly guards them at
 * compile time only, so copy one before changing it. The record type demands an entry for every
 * ThemeCode. A new theme therefore needs its code in the type, a further column in each row of the
 * table, its column number here and an entry in themeList; the compiler does not insist on the
 * column or the list.
 */
export const themeColors: Readonly<Record<ThemeCode, ThemeVariables>> = {
  DEFAULT_BLUE: colours(1),
  CONSTR_YELLOW: colours(2),
  TEST_ONLY: colours(3),
}

/**
 * Looks at own keys only. With `in`, a text such as "toString" would pass through the prototype,
 * and themeVariables would return a function, whose style text is empty, instead of the default
 * theme. The comparison is exact, so "default_blue" and an empty text name no theme either. The
 * type guard is what lets themeVariables index the record with a code that came in as a plain
 * string.
 */
const isThemeCode = (code: string): code is ThemeCode => Object.hasOwn(themeColors, code)

/** The variables of a theme; a code that names none gives the default theme. */
export const themeVariables = (code: string) => themeColors[isThemeCode(code) ? code : 'DEFAULT_BLUE']

/** The same as the text of a `style` attribute. */
export const themeText = (code: string) =>
  Object.entries(themeVariables(code))
    .map(([name, colour]) => `${name}:${colour}`)
    .join(';')
