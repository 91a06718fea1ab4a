namespace Qov;

/// <summary>A dropdown whose options are texts of the tables or the names of an enumeration.</summary>
public partial class BaseDropdown : Component
{
    [Authored(Optional = true)] public Dropdown? dropDown;

    /// <summary>What the first option counts as.</summary>
    [Authored] public int IndexOrigin = 0;

    [Authored] public List<string> textLabel = [];

    Dropdown? Control => dropDown ??= Get<Dropdown>();

    protected override void OnCreate()
    {
        if (textLabel.Count > 0)
            RegistItem([.. textLabel.Select(TextManager.Instance.GetString)]);
    }

    public void SetIndexOrigin(int setOrigin) => IndexOrigin = setOrigin;

    public void SetSelectValue(int idx, bool fromOrigin) => Control?.Index = fromOrigin ? idx - IndexOrigin : idx;

    public void RegistEnum(Type enumType) => RegistItem([.. Enum.GetNames(enumType)]);

    public void RegistItem(List<string> itemList) => Control?.Options = itemList;

    public int GetSelectedItemIdx() => IndexOrigin + (Control?.Index ?? 0);

    public string GetSelectedItemText() => Control?.CaptionText ?? "";
}
