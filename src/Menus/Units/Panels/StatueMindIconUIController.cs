namespace Qov;

/// <summary>Knows the icon of each statue type.</summary>
public partial class StatueMindIconUIController : Component
{
    [Authored] List<Sprite> iconList;

    public Sprite? GetIcon(StatueType type) => type > StatueType.None ? iconList.ElementAtOrDefault((int)type - 1) : null;
}
