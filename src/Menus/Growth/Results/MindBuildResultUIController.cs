/*
 * Supplies the base result screen with a mind's experience, level limit and growth, read from the
 * manager's two snapshots at each access.
 */
namespace Qov;

/// <summary>How much more a mind gives now.</summary>
public partial class MindBuildResultUIController : BuildResultUIController
{
    [Authored] BaseTextBox nameText;
    [Authored] RarityPartUI rarity;
    [Authored] AbilityPart ability;

    /// <summary>
    /// Without a snapshot this is After itself, so Gain is 0 and the ability shows no rise instead
    /// of failing on null.
    /// </summary>
    static MindInfo Before => Manager.beforeMindInfo ?? After;
    static MindInfo After => Manager.TargetMindInfo ?? new();

    protected override (ExpPartUI.Way Before, ExpPartUI.Way After) Ways => (ExpPartUI.GetWay(Before), ExpPartUI.GetWay(After));
    protected override int Gain => After.exp - Before.exp;
    protected override int MaxLevel => After.maxLevel;
    protected override ScneType Workshop => ScneType.MindBuildHome;

    protected override void ShowValues()
    {
        nameText.SetTextLabel(After.name);
        rarity.Show(After.rare);
        ability.ShowGrowth(After, Before.level, After.level);
    }
}
