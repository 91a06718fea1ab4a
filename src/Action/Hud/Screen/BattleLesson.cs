using static Qov.BattleManager;

namespace Qov;

/// <summary>Tells somebody who has never fought here what to press, until he has done each thing once.</summary>
public partial class BattleLesson : Component
{
    /// <summary>In a stride, not by a touch.</summary>
    const float RunSeconds = 0.6f;

    /// <summary>To run, to strike, to step aside, to use a skill.</summary>
    [Authored] List<Animator> lessonList;

    readonly bool[] isDone = new bool[4];
    float run;

    static SaveDataSystem Settings => SaveDataManager.Instance.systemSettings;

    protected override void OnCreate()
    {
        Object.Active = !Settings.KnowsActionBattle;
        if (Object.Active)
            BattleManager.Instance.RegistBattleEvent(OnBattleEvent);
    }

    /// <summary>Nobody learns from minds that play for him.</summary>
    protected override void OnFrame() => Object.Area!.Alpha = BattleManager.Instance.AutoMode ? 0 : 1;

    protected override void OnDestroyed() => BattleManager.Instance.RemoveBattleEvent(OnBattleEvent);

    void OnBattleEvent(BattleEventType eventType, QovObject? target, float arg1, float arg2)
    {
        if (BattleManager.Instance.AutoMode || PauseManager.Instance.IsPause)
            return;
        if (eventType == BattleEventType.AttackTrigger)
            Learn(1);
        else if (eventType is BattleEventType.Skill1Trigger or BattleEventType.Skill2Trigger)
            Learn(3);
        else if (eventType == BattleEventType.StickChange)
        {
            var stick = BattleManager.Instance.stickChangeEventData;
            run += stick.stickStrength * Clock.Delta;
            if (run > RunSeconds)
                Learn(0);
            if (stick.stickFlickVelocity.Length() > GameConst.StepInptuFlickMagnitudeThreshold)
                Learn(2);
        }
    }

    void Learn(int lesson)
    {
        if (isDone[lesson])
            return;
        isDone[lesson] = true;
        lessonList[lesson].SetTrigger("Out");
        if (isDone.Contains(false))
            return;
        Settings.KnowsActionBattle = true;
        SaveDataManager.Instance.SaveSystemData(Settings);
    }
}
