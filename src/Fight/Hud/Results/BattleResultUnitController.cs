/*
 * Runs one statue's experience bar up from its state before a battle to the one it has now. Setup
 * stores the start and draws it; each call of Show then draws the state at one share of the way,
 * and does nothing before Setup.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>What a statue has learnt in a battle.</summary>
public partial class BattleResultUnitController : Component
{
    [Authored] SceneObject thumnail;
    [Authored] BaseImgScript expBar;
    [Authored] BaseTextBox levelValue;
    [Authored] Animator levelupAnimator;

    StatueInfo? statueInfo;
    int prevExp, prevLevel, level;

    public void Setup(StatueInfo statue, int expBefore, int levelBefore)
    {
        statueInfo = statue;
        prevExp = expBefore;
        prevLevel = level = levelBefore;
        Thumbnails.ShowStatue(thumnail, statue.statueId);
        Show(0);
    }

    /// <param name="share">Of what it has learnt, from 0 to 1.</param>
    public void Show(float share)
    {
        if (statueInfo is null)
            return;
        int exp = prevExp + (int)((statueInfo.exp - prevExp) * share);
        var row = statueInfo.GetLevelTableData(exp, prevLevel);
        var next = statueInfo.GetLevelTableData(row.level + 1);
        // Compared with the level drawn last, before that is overwritten, so each rise plays once.
        if (row.level > level)
            levelupAnimator.SetTrigger("In");
        level = Math.Max(row.level, prevLevel);
        levelValue.SetIntegerText(level);
        expBar.SettingUpdate(next.exp > row.exp ? exp - row.exp : 1, Math.Max(1, next.exp - row.exp));
    }
}
