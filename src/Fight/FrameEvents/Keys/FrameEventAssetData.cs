namespace Qov;

/// <summary>How long a clip or timeline is, in 60ths of a second.</summary>
[Authored]
public sealed partial class TFrameInfo
{
    public string animName = "";
    public int frameMax = 0;
}

/// <summary>All that happens in the clips of a character, or in timelines.</summary>
[Authored]
public sealed partial class FrameEventAssetData
{
    public List<TFrameInfo> FrameMax = [];
    public List<FrameEventKeyATKHData> ATKHList = [];
    public List<FrameEventKeyBGDRData> BGDRList = [];
    public List<FrameEventKeyBLETData> BLETList = [];
    public List<FrameEventKeySHKEData> SHKEList = [];
    public List<FrameEventKeyCCOLData> CCOLList = [];
    public List<FrameEventKeyDITHData> DITHList = [];
    public List<FrameEventKeyEFCTData> EFCTList = [];
    public List<FrameEventKeyGEACData> GEACList = [];
    public List<FrameEventKeyGLOWData> GLOWList = [];
    public List<FrameEventKeyIMEFData> IMEFList = [];
    public List<FrameEventKeyBLURData> BLURList = [];
    public List<FrameEventKeySUNDData> SUNDList = [];
    public List<FrameEventKeyTMLNData> TMLNList = [];
    public List<FrameEventKeyTSKPData> TSKPList = [];

    /// <summary>In the order of their kinds.</summary>
    public IEnumerable<FrameEventKeyData> AllKeys() =>
    [
        .. ATKHList, .. BGDRList, .. BLETList, .. SHKEList, .. CCOLList, .. DITHList, .. EFCTList, .. GEACList, .. GLOWList, .. IMEFList,
            .. BLURList, .. SUNDList, .. TMLNList, .. TSKPList,
    ];
}
