namespace Qov;

/// <summary>One unit of a team. In versus battles somebody who has just left play can't come back at once.</summary>
public class TeamUnitInfo(TeamUnitInfo.MemberType memberType, ObjectHandle objHandle)
{
    /// <summary>Support and assist come for one action only.</summary>
    public enum MemberType { Team, Support, Assist }

    readonly Timer intervalTimer = new(TimeMode.GameTime);

    public MemberType memberType { get; set; } = memberType;
    public ObjectHandle objHandle { get; } = objHandle;

    public CharacterObject? Character => GameObjectManager.Instance.GetObject<CharacterObject>(objHandle);

    /// <summary>One that is gone counts as dead.</summary>
    public bool IsDead => Character?.Status?.IsDead() ?? true;

    public bool IsIntervalLock => intervalTimer.IsRunning();
    public float GetIntervalTimeSec => (float)intervalTimer.GetRestTimeSec();

    public virtual float GetMaxInternalTimeSec() =>
        BattleManager.Instance.vsMode ? SystemConfigManager.Instance.SystemConfig?.pvpTeamCharaChangeIntervalTime ?? 0 : 0;

    /// <summary>The lock doesn't run down while time stands still.</summary>
    public virtual void Update()
    {
        if (IsIntervalLock && BattleManager.Instance.timeStopManager.TimeStopRunning)
            intervalTimer.AddTimer(TimeManager.DeltaTime);
    }

    public virtual void SetInteralLock()
    {
        if (GetMaxInternalTimeSec() is > 0 and var seconds)
            intervalTimer.SetTimer(seconds);
    }

    public void ResetIntervalTime() => intervalTimer.Reset();
}

/// <summary>One who is called in: he has so many uses, and needs time between them.</summary>
public class BaseUsableTeamUnitInfo(TeamUnitInfo.MemberType memberType, ObjectHandle objHandle) : TeamUnitInfo(memberType, objHandle)
{
    public int UsableCount { get; set; } = 1;

    /// <summary>A continue gives so many back.</summary>
    public int MaxUsableCount { get; set; } = 1;

    public float CurrentCoolTime { get; set; }
    public float MaxCoolTime { get; set; }

    public void UseSkill() => UsableCount = Math.Max(0, UsableCount - 1);
    public void RecoverSkill() => UsableCount = MaxUsableCount;

    public void SetTeamInfo(int usableCount, int maxUsableCount, float currentCoolTime, float maxCoolTime)
    {
        UsableCount = usableCount;
        MaxUsableCount = maxUsableCount;
        CurrentCoolTime = currentCoolTime;
        MaxCoolTime = maxCoolTime;
    }

    public override void SetInteralLock() { }
    public override float GetMaxInternalTimeSec() => 0;
}

public sealed class SupportTeamUnitInfo(ObjectHandle objHandle) : BaseUsableTeamUnitInfo(MemberType.Support, objHandle);

/// <summary>How often he comes and how long he rests is up to the skill that he helps with.</summary>
public sealed class AssistTeamUnitInfo(ObjectHandle objHandle) : BaseUsableTeamUnitInfo(MemberType.Assist, objHandle)
{
    public override void Update()
    {
        base.Update();
        const SkillSlotType Slot = SkillSlotType.Assist;
        if (Character?.Status is not CharacterStatus status)
            return;
        bool isLimited = status.GetSkillUsableMaxCount(Slot) > 0;
        SetTeamInfo(isLimited ? status.GetSkillUsableCountLeft(Slot) : 1, isLimited ? status.GetSkillUsableMaxCount(Slot) : 1,
            status.GetSkillCoolTimeCurrent(Slot), status.GetSkillCoolTimeMax(Slot));
    }
}
