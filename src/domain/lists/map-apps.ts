/** A place to be shown, in GCJ-02. */
export interface Destination {
  latitude: number
  longitude: number
  name: string
}

export interface MapApp {
  /** Key of its name in the label catalogue. */
  label: string
  /** What Android knows it by. */
  packageName?: string
  link: string
}

/** The outside map apps of a system, each with the link that shows the place. */
export const mapApps = ({ latitude, longitude, name }: Destination, android: boolean): MapApp[] => {
  const title = encodeURIComponent(name)
  const baidu = `baidumap://map/marker?location=${latitude},${longitude}&title=${title}`
  const amap = `poiname=${title}&lat=${latitude}&lon=${longitude}&dev=0`

  if (android) {
    return [
      {
        label: 'LBL_MAP_BAIDU',
        packageName: 'com.baidu.BaiduMap',
        link: `${baidu}&coord_type=gcj02&src=andr.baidu.openAPIdemo`,
      },
      {
        label: 'LBL_MAP_GAODE',
        packageName: 'com.autonavi.minimap',
        link: `androidamap://viewMap?sourceApplication=appname&${amap}`,
      },
    ]
  }
  return [
    {
      label: 'LBL_MAP_APPLE',
      link: `https://maps.apple.com/?q=Orvane&ll=${latitude},${longitude}&spn=0.008766,0.019441`,
    },
    { label: 'LBL_MAP_BAIDU', link: `${baidu}&content=${title}&src=ios.baidu.openAPIdemo&coord_type=gcj02` },
    { label: 'LBL_MAP_GAODE', link: `iosamap://viewMap?sourceApplication=applicationName&${amap}` },
  ]
}
