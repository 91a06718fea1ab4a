/*
 * Finds the pictures of skills and buffs in two authored lists by the hash of their ids. Both
 * getters end in Find, which takes the first entry that matches and gives null if there is none.
 */
namespace Qov;

/// <summary>The pictures of skills and buffs by their names.</summary>
public partial class BattleIconUIController : Component
{
    [Authored]
    public partial class NamedIcon
    {
        public string id = "";
        public Sprite sprite = null!;
    }

    [Authored] List<NamedIcon> skillIconSpriteList = [], buffDebuffIconList = [];

    public Sprite? GetIcon(string name) => Find(skillIconSpriteList, HashString.Create(name));

    public Sprite? GetBuffDebuffIcon(HashString name) => Find(buffDebuffIconList, name);

    static Sprite? Find(List<NamedIcon> icons, HashString name)
    {
        foreach (var icon in icons)
            if (HashString.Create(icon.id) == name)
                return icon.sprite;
        return null;
    }
}
