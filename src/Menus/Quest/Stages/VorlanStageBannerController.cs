namespace Qov;

/// <summary>A stage on the list: its corner, its price, and what the player has reached there.</summary>
public partial class VorlanStageBannerController : Component, IQuestBanner
{
    [Authored] WingPicture corner;
    [Authored] BaseTextBox stageName, apNum, scoreValue;
    [Authored] SceneObject newIcon, clearIcon, nextFrame, scoreTitle;

    /// <summary>A place for each mission; stars that are won shine there.</summary>
    [Authored] List<SceneObject> missionList, clearIconList;
    [Authored(Plays = "Wait In>End")] Animator unlockAnime;

    /// <summary>What it takes to come in: things that open it, or somebody in the team.</summary>
    [Authored] SceneObject closed, wantsSomebody;
    [Authored] SceneObject dtBattleIcon;

    /// <summary>For teams of one, two and three.</summary>
    [Authored] List<SceneObject> partyMaxIcon;

    /// <param name="isNext">The one where the player goes on.</param>
    public void UpdateUI(StageInfo stage, ChapterInfo? chapter, bool isNext)
    {
        VorlanQuestSceneManager.Instance.AddBannerStageList(stage, this);
        corner.ShowCorner(chapter, stage.stageId);
        stageName.SetTextLabel(stage.GetStageNameTextLabel());
        apNum.SetIntegerText(stage.StaminaPrice);
        newIcon.Active = stage.playCount == 0;
        nextFrame.Active = isNext;
        clearIcon.Active = stage.clearFlg == BoolType.True;
        for (int i = 0; i < clearIconList.Count; i++)
        {
            missionList[i].Active = i < stage.starList.Count;
            clearIconList[i].Active = stage.starList.ElementAtOrDefault(i)?.clearFlg == BoolType.True;
        }
        var condition = VorlanCondition.GetConditionStage(stage);
        unlockAnime.Object.Active = condition != VorlanCondition.ConditionType.Non;
        wantsSomebody.Active = condition == VorlanCondition.ConditionType.Statue;
        closed.Active = !wantsSomebody.Active;
        if (unlockAnime.Object.Active)
            unlockAnime.SetTrigger("Wait");
        ShowBattle(stage, chapter?.stageType == BattleType.DTBattle);
    }

    void ShowBattle(StageInfo stage, bool isTurnBattle)
    {
        dtBattleIcon.Active = isTurnBattle;
        int limit = isTurnBattle && stage.useStatueCount != 0 ? Math.Clamp(stage.useStatueCount, 1, partyMaxIcon.Count) : 0;
        for (int i = 0; i < partyMaxIcon.Count; i++)
            partyMaxIcon[i].Active = i + 1 == limit;
        bool hasScore = isTurnBattle && stage.highScore != -1;
        scoreTitle.Active = hasScore;
        scoreValue.Object.Active = hasScore;
        scoreValue.SetIntegerText(stage.highScore);
    }

    public void PlayUnlockAnime() => unlockAnime.SetTrigger("In");
}
