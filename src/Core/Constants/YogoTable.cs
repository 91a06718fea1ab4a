namespace Qov;

/// <summary>The glossary. Titles, readings and explanations are text labels.</summary>
public partial class YogoTable : Record
{
    public List<Param> paramList = [];

    public partial class Param : Record
    {
        [Plain] public string yogo_Id = "";
        [Names("text")] public string yogo_Title = "", yogo_Yomi = "", yogo_Text = "";

        /// <summary>Empty for an entry without a picture.</summary>
        [Names("sprite", "glossary/*")] public string yogo_Picture = "";
    }
}
