namespace Qov;

/// <summary>A tip that the load screen shows before a stage.</summary>
public partial class TipsInfo : Record
{
    public string tipsId = "";
    public int tipsType;

    /// <summary>Labels of the text table.</summary>
    public string tipsTitleText = "", tipsText = "";

    /// <summary>The name of the archive with the picture, and of the picture in it. Empty: none.</summary>
    public string tipsPicture = "";
}
