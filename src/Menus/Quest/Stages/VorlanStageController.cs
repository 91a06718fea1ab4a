namespace Qov;

/// <summary>A stage on the map of its wing.</summary>
public partial class VorlanStageController : Component, IQuestBanner
{
    [Authored] BaseImgButtonCallbackEvent button;
    [Authored] BaseTextBox stageName;

    /// <summary>Cleared or not yet, with all missions, or never entered.</summary>
    [Authored] SceneObject clearIcon, unlit, completeIcon, nextGroup;

    [Authored(Plays = "Wait In>End")] Animator unlockAnime;

    /// <summary>What it takes to come in: things that open it, or somebody in the team.</summary>
    [Authored] SceneObject closed, wantsSomebody;

    public void Show(StageInfo stage)
    {
        stageName.SetTextLabel(stage.GetStageNameTextLabel());
        SetState(stage.clearCount > 0, stage.specialRewardFlg == BoolType.True, stage.playCount == 0);
        var condition = VorlanCondition.GetConditionStage(stage);
        unlockAnime.Object.Active = condition != VorlanCondition.ConditionType.Non;
        wantsSomebody.Active = condition == VorlanCondition.ConditionType.Statue;
        closed.Active = !wantsSomebody.Active;
    }

    void SetState(bool isCleared, bool isComplete, bool isNext)
    {
        clearIcon.Active = isCleared;
        unlit.Active = !isCleared;
        completeIcon.Active = isComplete;
        nextGroup.Active = isNext;
    }

    public void SetEvent(Action tapped) => this.On(button, tapped);

    public void PlayUnlockAnime() => unlockAnime.SetTrigger("In");
}
