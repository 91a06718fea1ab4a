namespace Qov;

// What the course of the battle does to it.
public partial class CharacterObject
{
    /// <summary>What is special about an area or a quest; it takes the place of the last one.</summary>
    public void SetVorlanEffect(AbilityInfo? ability)
    {
        Affect.SetVorlanEffect(ability);
        PairCharacter?.Affect.SetVorlanEffect(ability);
    }

    /// <summary>The player goes on after a defeat, or time was turned back.</summary>
    /// <param name="force">It plays its rising, whoever leads.</param>
    public void NotifyContinue(bool force, BattleBackToSaveTimeType type, JudgeReason reason)
    {
        Recover(type);
        ActionController?.NotifyContinue(force);
    }

    /// <summary>Everything is full again, and nothing weighs on it.</summary>
    public void Recover(BattleBackToSaveTimeType type = BattleBackToSaveTimeType.None) => status.Recover(type);

    /// <summary>Time was turned back: it and the figure beside it stand there as if nothing had been.</summary>
    /// <param name="targets">Who forgets also what works on them.</param>
    public void OnBattleTimeBack(BattleBackToSaveTimeType type, IReadOnlyList<ObjectHandle> targets)
    {
        StandAsBefore(targets);
        PairCharacter?.StandAsBefore(targets);
    }

    void StandAsBefore(IReadOnlyList<ObjectHandle> targets)
    {
        TargetObjectHandle = default;
        DisposeSkillCreateCharacter();
        if (targets.Contains(Handle))
        {
            status.SetReviveReserve(false, 0);
            Affect.RemoveAllBuffs();
            MagneticForce.Clear();
        }
        TimelineController?.StopActionSetSequentialTimeline();
        if (!status.IsDead())
            ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.Event);
        ObjectMessage.SendMessage(ObjectMessage.Type.StopMotionFrameEvent, Object);
    }

    /// <summary>Its skill turns the battle back.</summary>
    public void BackBattleTime(BattleBackToSaveTimeType type)
    {
        if (type != BattleBackToSaveTimeType.None)
            BattleSceneUtil.BattleBackToSaveTime(new(type, PairCharacter is { } pair ? [Handle, pair.Handle] : [Handle]));
    }

    /// <summary>The shot of its fall: some statues have their own.</summary>
    public int GetEndExcelCameraId(bool longCamera)
    {
        var own = status.IsSpecialRetire() ? SpecialRetire : null;
        int id = (longCamera ? own?.longExcelCameraId : own?.shortExcelCameraId) ?? GameConst.InvalidExcelCameraId;
        if (id != GameConst.InvalidExcelCameraId)
            return id;
        return longCamera ? GameConst.BattleBossEndExcellCameraId : GameConst.BattleBossEndExcellCameraId2;
    }

    SpecialRetireData? SpecialRetire => StatueSpecialSceneDataTable.GetSpecialSceneData(status.param.statueId)?.specialRetireData;

    public CharacterStatusResumeData CreateResumeData()
    {
        var data = status.CreateResumeData();
        data.killOtherCharacterCount = KillOtherCharacterCount;
        SaveGift(data);
        return data;
    }

    public void ResumeCharacterStatus(CharacterStatusResumeData data, BattleBackToSaveTimeType type)
    {
        KillOtherCharacterCount = data.killOtherCharacterCount;
        status.Resume(data, type);
        PairCharacter?.Affect.Resume(data); // what is given to one works on both
        LoadGift(data);
    }
}
