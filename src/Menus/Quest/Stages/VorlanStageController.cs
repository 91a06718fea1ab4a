namespace Qov;

/// <summary>A stage on the map of its wing.</summary>
public partial class VorlanStageController : Component, IQuestBanner
{
    [Authored] BaseImgButtonCallbackEvent button;
    [Authored] BaseTextBox stageName;

    /// <summary>Cleared or not yet, with all missions, or never entered.</summary>
    [Authored] SceneObject clearIcon, unlit, completeIcon, nextGroup;

    [Authored(Plays = "Wait In>End")] Animator unlockAnime;

    public void Show(StageInfo stage)
    {
        stageName.SetTextLabel(stage.GetStageNameTextLabel());
        SetState(stage.clearCount > 0, stage.specialRewardFlg == BoolType.True, stage.playCount == 0);
        unlockAnime.Object.Active = VorlanCondition.GetConditionStage(stage) != VorlanCondition.ConditionType.Non;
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
