const shortest = 6

/** What is wrong with a new password and its repetition, as a label key; nothing when they may be sent. */
export const passwordProblem = (password: string, repetition: string) => {
  if (!password || !repetition) return 'LBL_LOGIN_ERR_PWD_EMPTY'
  if (password.length < shortest) return 'LBL_LOGIN_ERR_PWD_TOO_SHORT'
  if (password !== repetition) return 'LBL_LOGIN_ERR_2PASSWORDS_NOT_MATCH'
  return undefined
}
