/*
 * One pooled projectile, reused for many throws. Init ties it to its thrower and parameters once;
 * Launch then resets the state of the last flight, sets up the timeline and starts the action set.
 * OnFrame drives it from there: while Living it sweeps events, ages and looks for a hit, while
 * Dying it only waits for its effects to end and then returns itself to the pool. LifeStatus runs
 * from None to Living to Dying and back to None, and LifeTime is counted separately in the last
 * two phases.
 */
using System.Numerics;
using GwSystem.GwMotora;
using GwSystem.GwTool;

namespace Qov.dtbattle;

/// <summary>Something thrown. Its action set leads it on; where it meets its target it counts as a blow of who has thrown it.</summary>
public sealed partial class BulletObject : VisibleObject, IBullet, IFrameEventOwner
{
    public enum LifeStatusType { None, Living, Dying }

    const float HitLength = 0.3f, NearLength = 1;

    /// <summary>So long its last light and sound may take.</summary>
    const float DyingSec = 4;

    readonly SequentialTimelinePlayer timeline = new();
    BulletParameter.Param row = new();
    CharacterProxy? owner;
    Action<BulletObject>? returnToPool;
    StateMachine machine = null!;
    /// <summary>
    /// Null while it can't hurt: before RegistAttackCollisionData, after a hit, and once it dies.
    /// </summary>
    AttackHitEventInfo? blow;
    /// <summary>
    /// Level distance to the target at the last check, by which CheckHit notices that it is moving
    /// away again.
    /// </summary>
    float lastLength;
    HashString actionSet;

    public LifeStatusType LifeStatus { get; private set; }

    /// <summary>Nothing can hurt whom it was thrown at.</summary>
    public bool IsPaused { get; set; }
    public ObjectHandle TargetHandle { get; private set; }
    public CharacterObject? Owner => owner?.GetCharacterObject();
    public CharacterObject? Target => CharacterProxyManager.Instance.GetObject(TargetHandle, ObjectType.Character) as CharacterObject;

    public VisibleObject? Thrower => Owner;
    VisibleObject? IBullet.Target => Target;
    FrameEventRules IFrameEventOwner.FrameEventRules => TurnFrameEvents.Instance;

    /// <summary>Of the skill with which it was thrown.</summary>
    public float SkillRange { get; private set; } = -1;

    /// <summary>
    /// Seconds since launch, or since dying began, as StartDying sets it back to 0. Time in which
    /// it is held doesn't count.
    /// </summary>
    public float LifeTime { get; private set; }

    /// <summary>It hangs in the air while time stands still or a special skill's scene lies over the fight.</summary>
    public bool IsMoveForbid => IsHeld || (LifeStatus != LifeStatusType.Living && row.stopMoveOnDying);

    bool IsHeld => IsPaused || owner is { SpSkillPause: true } || BattleProxy.BattleManager is { timeStopManager.TimeStopRunning: true };

    /// <summary>
    /// Adds the components that Launch relies on, so it must come before any Launch and only once
    /// per object.
    /// </summary>
    public void Init(CharacterProxy thrower, BulletParameter.Param parameter, Action<BulletObject> onEnd)
    {
        owner = thrower;
        row = parameter;
        actionSet = HashString.Create($"bullet_{row.bulletId}");
        returnToPool = onEnd;
        machine = Object.Add<StateMachine>();
        Object.Add<TimelineFrameEventController>();
    }

    public void Launch(int entryId, BulletLaunchParameter? launch)
    {
        // Without a figure there is no place to start from, so it goes straight back to the pool.
        if (owner is null || Owner is not { } thrower)
        {
            returnToPool?.Invoke(this);
            return;
        }
        Position = launch?.position ?? thrower.Position;
        Rotation = launch?.rotation ?? thrower.Rotation;
        // A handle given by the launch wins, then the first target of the skill, then the target
        // of the action set.
        TargetHandle = launch?.targetObjectHandle
            ?? (owner.CurrentSkillTargetList is [var first, ..] ? first : owner.CurrentActionSetTargetHandle);
        SkillRange = owner.CurrentSkillRange;
        timeline.ActionStage = owner.ActionStage;
        LifeStatus = LifeStatusType.Living;
        LifeTime = 0;
        blow = null;
        IsPaused = false;
        timeline.Setup(Object.Get<TimelineFrameEventController>()!, row.bulletId, row.frameEventIdIn, row.frameEventIdLoop,
            row.frameEventIdOut, burstPlayIn: !row.waitInFrameEventEnd);
        // The machine is installed anew for each throw, and only then can the entry event choose
        // where it starts.
        machine.Install(StatueActionResourceManager.Instance.SearchGetActionSetData(owner.CharacterId,
            actionSet));
        machine.SendEvent(GameConst.GetActionSetEntryEventName(entryId));
        timeline.Play();
    }

    /// <summary>Nothing is left of it, neither light nor sound.</summary>
    bool IsOver => timeline.ManagementSlotController.Empty && Object.Get<TimelineFrameEventController>()!.ManagementSlotController.Empty;

    public void UpdateTarget() => TargetHandle = owner?.CurrentSkillTargetList.FirstOrDefault() ?? TargetHandle;

    public void SetOutTimeline(int timelineId) => timeline.SetOutTimelineId(timelineId);

    /// <summary>
    /// Both offsets are in the bullet's own space: with a yaw of 90 degrees, an offset of (0, 0, 1)
    /// lies at +1 on x. The child comes from the thrower's bullets and keeps this one's target.
    /// </summary>
    public void LaunchChildBullet(int bulletId, int entryId, Vector3 positionOffset, Quaternion rotationOffset) =>
        owner?.LaunchBullet(bulletId, entryId,
            new(Position + Vector3.Transform(positionOffset, Rotation), Rotation * rotationOffset, TargetHandle));

    public void Ignite() => machine.SendEvent("Ignite");

    /// <summary>From now on it hurts.</summary>
    public void RegistAttackCollisionData(in AttackHitEventInfo hit)
    {
        blow = hit;
        // The greatest value keeps the first check from taking the bullet for one that has flown
        // past.
        lastLength = float.MaxValue;
    }

    protected override void OnFrame()
    {
        SetVisibility(owner is not { SpSkillPause: true, visibleFlag: false }); // in such a scene nobody sees it, like who has thrown it
        // Visibility is set before this, so it still changes while the bullet is held; timeline,
        // age and hits stand still.
        if (IsHeld || LifeStatus == LifeStatusType.None)
            return;
        timeline.Update();
        timeline.ManagementSlotController.OnFrame();
        LifeTime += Clock.Delta;
        if (LifeStatus == LifeStatusType.Dying)
        {
            // Whichever comes first: all effects have run out, or DyingSec has passed. The limit
            // keeps an effect that doesn't end from holding the bullet forever.
            if (LifeTime >= DyingSec || IsOver)
                returnToPool?.Invoke(this);
            return;
        }
        FsmEventFireAction.Sweep(machine, actionPause: false);
        // A lifeTime of 0 or less means that it doesn't end by age.
        if (row.lifeTime > 0 && LifeTime >= row.lifeTime)
            StartDying();
        else
            CheckHit();
    }

    /// <summary>It hits where it is near enough, or has just flown past.</summary>
    void CheckHit()
    {
        if (blow is not { } hit || Target is not { } target || owner is null)
            return;
        float length = ((target.Position - Position) with { Y = 0 }).Length();
        // A fast bullet may leap over the hit range between two frames: at 0.5 and then 0.6 it
        // never came within 0.3, but it was nearer than 1 and is now receding, so it hits. From
        // 1.2 to 1.5 it doesn't.
        bool hasPassed = lastLength < NearLength && length > lastLength;
        lastLength = length;
        if (length >= HitLength && !hasPassed)
            return;
        // Cleared before the thrower is told, so one registration strikes once and a new one made
        // during the call isn't wiped out.
        blow = null;
        owner.OnAttackHitEvent(hit with { handle = owner.Handle, hitHandle = default, burretId = row.bulletId });
        if (row.dieAtCharaHit)
            StartDying();
    }

    public void StartDying()
    {
        // Only a Living bullet can begin to die, so a second call neither restarts the wait nor
        // sends the event again.
        if (LifeStatus != LifeStatusType.Living)
            return;
        LifeStatus = LifeStatusType.Dying;
        // A bullet left paused would be held in OnFrame and would not finish dying.
        IsPaused = false;
        LifeTime = 0;
        blow = null;
        machine.SendEvent("Dead");
        timeline.Stop();
    }

    /// <summary>Gone at once, until it is thrown again.</summary>
    public void OnReturnPool()
    {
        // Kill, unlike the Stop in StartDying, isn't followed by further updates, since with
        // LifeStatus None OnFrame returns early.
        timeline.Kill();
        LifeStatus = LifeStatusType.None;
        blow = null;
    }
}
