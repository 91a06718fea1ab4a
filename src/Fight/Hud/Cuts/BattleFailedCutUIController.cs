/*
 * Fills in the defeat screen once, in its first frame: title, sound, advice, and either the
 * dungeon's lights or, where it applies, a button to go training. That button leaves a flag with
 * the quest manager before it closes the cut.
 */
namespace Qov;

/// <summary>The battle is lost. In the dungeon it also costs one of the lights that the player goes in with.</summary>
public partial class BattleFailedCutUIController : BattleCut
{
    [Authored] BaseTextBox titleText, adviceText;
    [Authored] BaseImgButtonCallbackEvent trainButton;
    [Authored] SceneObject soulRootObj;
    [Authored] List<Animator> soulAnimatorList;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.RESULT_BAD);
        titleText.SetTextLabel(RunningBattle.IsRaid ? "Battle_LostGuest" : "Battle_Lost");
        string advice = DefeatAdvice.Label;
        adviceText.SetTextLabel(advice);
        soulRootObj.Active = Quest.dungeonStartFlg == DungeonStartFlg.DungeonBattle;
        // Reads soulRootObj.Active as a sign of the dungeon, so the line above has to come first.
        trainButton.SetActive(advice == DefeatAdvice.Train && !soulRootObj.Active && !RunningBattle.IsRaid
            && TutorialManager.Instance.IsClearAllTutorial());
        trainButton.SetOnClickEvent(() =>
        {
            Quest.trainsFirst = true;
            Close();
        });
        if (!soulRootObj.Active)
            return;
        int soul = Quest.startUserInfo?.soul ?? 0;
        // With soul = 2 and four lights, 0 and 1 get "On", 2 gets "Lost" and 3 gets "Off".
        for (int i = 0; i < soulAnimatorList.Count; i++)
            soulAnimatorList[i].SetTrigger(i.CompareTo(soul) switch { < 0 => "On", 0 => "Lost", _ => "Off" });
    }
}
