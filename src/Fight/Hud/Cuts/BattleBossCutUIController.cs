namespace Qov;

/// <summary>A boss appears. Whoever shows him fills this in and starts it.</summary>
public partial class BattleBossCutUIController : BattleCut
{
    [Authored(Plays = "In>Open>Close")] Animator animator;
    [Authored] BaseTextBox titleText, bossNameText;

    /// <summary>Only an uninvited guest tells how strong he is, and how rare.</summary>
    [Authored] SceneObject bossLevelRoot;
    [Authored] BaseTextBox bossLevelText;
    [Authored] List<SceneObject> gradeList;

    public void SetInfo(string nameLabel)
    {
        bossNameText.SetTextLabel(nameLabel);
        var guest = RunningBattle.IsRaid ? Quest.selectedRaidBossInfo : null;
        bossLevelRoot.Active = guest is not null;
        titleText.SetTextLabel(guest is null ? "BOSS_START_TEXT_22_001" : "BOSS_START_TEXT_22_002");
        bossLevelText.SetIntegerText(guest?.level ?? 0);
        int grade = (Quest.selectedStageInfo as RaidStageInfo)?.stageRare ?? 0;
        for (int i = 0; i < gradeList.Count; i++)
            gradeList[i].Active = i < grade;
    }

    public void StartCut() => animator.SetTrigger("In");
}
