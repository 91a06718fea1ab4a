/*
 * Feeds the base result screen from the statue snapshots the manager holds, and shows each stat
 * beside its rise.
 */
namespace Qov;

/// <summary>How much stronger a statue has become.</summary>
public partial class StatueBuildResultUIController : BuildResultUIController
{
    [Authored] StatueNamePartUI nameGroup;
    [Authored] StatusValue hp, atk, def;
    [Authored] BaseTextBox convergenceText;

    /// <summary>
    /// Without a snapshot this falls back to After, so the differences come out as 0.
    /// </summary>
    static StatueInfo Before => Manager.beforeStatueInfo ?? After;
    static StatueInfo After => Manager.targetStatueInfo ?? new();

    protected override (ExpPartUI.Way Before, ExpPartUI.Way After) Ways => (ExpPartUI.GetWay(Before), ExpPartUI.GetWay(After));
    protected override int Gain => After.exp - Before.exp;
    protected override int MaxLevel => After.maxLevel;
    protected override ScneType Workshop => ScneType.StatueBuildHome;

    protected override void ShowValues()
    {
        nameGroup.Setup(After);
        hp.Show(After.hp, After.hp - Before.hp);
        atk.Show(After.atk, After.atk - Before.atk);
        def.Show(After.def, After.def - Before.def);
        // A convergence going from 1 to 3 gives 2 and shows the line; a difference of 0 hides it,
        // though its text is still set.
        int awakened = After.convergence - Before.convergence;
        convergenceText.Object.Active = awakened > 0;
        convergenceText.SetText(TextManager.Instance.GetStringFormat("Growth_Awakens", awakened));
    }
}
