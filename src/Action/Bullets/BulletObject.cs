/*
 * Leads one bullet through a life that can be repeated. Init binds it to an id and an owner,
 * Launch resets it and starts state machine and timelines, OnFrame ages it, StartDying lets it
 * fade, and OnFrameEnd declares it Dead. OnReturnPool clears what is left before the next Launch.
 * Pauses and time stops are noticed in OnFrame, which then skips the rest of the frame. The
 * thrower is known only by handle and looked up at each use, so he may be missing at any time.
 */
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.PauseManager.PauseType;

namespace Qov;

/// <summary>
/// Something that a character of the action battle has thrown. Its action set leads it, its timelines show it, and its hits are those of
/// who has thrown it.
/// </summary>
[Order(10)]
public sealed partial class BulletObject : ActionObject, IBullet, ITouch
{
    /// <summary>Dead, it waits for its lights to fade.</summary>
    public enum LifeStatus { None, Living, Dying, Dead }

    /// <summary>So long its light may fade.</summary>
    const float DyingTimeLimit = 20;

    /// <summary>
    /// Shared by all bullets and filled by MachineOf, so each name is built once: id 12 gives
    /// "bullet_12".
    /// </summary>
    static readonly Dictionary<int, HashString> machines = [];

    readonly BulletStatus status;
    HashString machine;
    BulletParameter.Param row = new();
    /// <summary>
    /// Good for one frame: the next OnFrame places the bullet by it and clears it.
    /// </summary>
    BulletPose? poseAgain;
    LifeStatus lifeStatus;
    float dyingTimeElapsed;
    bool isPaused, isFirstFrame;

    public BulletObject() => status = new(this);

    public int BulletId { get; private set; }
    public ObjectHandle OwnerObjectHandle { get; private set; }
    public ObjectHandle TargetObjectHandle { get; private set; }
    public CharacterSide Side { get; private set; }

    /// <summary>Of its thrower, when he threw it.</summary>
    public SkillSlotType SkillSlot { get; private set; }
    public int ActionStage { get; private set; }
    public int CancelAttackStep { get; private set; }
    public int LaunchActionSetExecId { get; private set; }

    public float LifeTime { get; private set; }
    public bool Living => lifeStatus == LifeStatus.Living;
    public bool Dead => lifeStatus == LifeStatus.Dead;
    public override BaseStatus Status => status;
    public VisibleObject? Thrower => GameObjectManager.Instance.GetObject(OwnerObjectHandle, GameObjectManager.ObjectType.Normal);
    public VisibleObject? Target => GameObjectManager.Instance.GetObject(TargetObjectHandle, GameObjectManager.ObjectType.Normal);
    /// <summary>
    /// -1 when the thrower is gone, is no character or has no status.
    /// </summary>
    public float SkillRange => (Thrower as CharacterObject)?.Status?.GetSkillRange(SkillSlot) ?? -1;
    /// <summary>
    /// A dying bullet flies on unless its row says stopMoveOnDying.
    /// </summary>
    public bool IsMoveForbid => status.IsTimeStop() || Dead || (lifeStatus == LifeStatus.Dying && row.stopMoveOnDying);

    /// <summary>Bound to somebody who can't be seen, it isn't seen either.</summary>
    public bool IsShown
    {
        get;
        set
        {
            // The timelines hear of changes only. Launch sets true, so a bullet hidden in its last
            // flight is shown again.
            if (field != value)
                Timelines.SetDraw(value);
            field = value;
        }
    } = true;

    StateMachine Machine => field ??= Get<StateMachine>()!;
    BulletTimelineController Timelines => field ??= Get<BulletTimelineController>()!;

    /// <summary>Once for each that waits to be thrown.</summary>
    public void Init(int bulletId, ObjectHandle ownerObjectHandle)
    {
        BulletId = bulletId;
        OwnerObjectHandle = ownerObjectHandle;
        machine = MachineOf(bulletId);
        Side = (Thrower as CharacterObject)?.Side ?? CharacterSide.Enemy; // what lies about hurts the player
        SetCollisionLayer(GameConst.GetBulletCollisionLayer(Side));
    }

    /// <summary>
    /// What the last flight left is reset before the row is looked up, so the early return leaves
    /// nothing stale there. For the pose and the target, launch goes before the thrower, and he
    /// before the defaults.
    /// </summary>
    public void Launch(int entryId, BulletLaunchParameter? launch)
    {
        var thrower = Thrower as CharacterObject;
        LifeTime = 0;
        dyingTimeElapsed = 0;
        poseAgain = null;
        isFirstFrame = true;
        ErasedByAttack = false;
        IsShown = true;
        SkillSlot = SkillSlotType.Count;
        CancelAttackStep = 0;
        LaunchActionSetExecId = 0;
        ActionStage = thrower?.ActionStage ?? 0;
        if (BulletParameter.Find(BulletId) is not { } found)
        {
            // Without a row it counts as Dead at once, and IsSpent can release it.
            lifeStatus = LifeStatus.Dead;
            return;
        }
        row = found;
        Position = launch?.position ?? thrower?.Position ?? default;
        Rotation = launch?.rotation ?? thrower?.Rotation ?? Quaternion.Identity;
        TargetObjectHandle = launch?.targetObjectHandle ?? thrower?.TargetObjectHandle ?? default;
        // Takes Position as the start of the flight, so that must be set by now.
        BeginMagnet();
        if (thrower is not null)
            Inherit(thrower, launch?.parentBulletHandle ?? default);
        // Needs the SkillSlot that Inherit has just found: skill level and power rate are read by
        // it.
        status.Setup(thrower, SkillSlot, launch?.mapGimmickAttack ?? 0);
        // Set before the entry event: while it isn't Living or Dying, StartDying does nothing.
        lifeStatus = LifeStatus.Living;
        Timelines.Setup(row);
        Machine.Install(StatueActionResourceManager.Instance.SearchGetActionSetData(thrower?.CharacterId ?? "", machine));
        Machine.SendEvent(GameConst.GetActionSetEntryEventName(entryId));
        Timelines.Play(ActionStage);
    }

    internal static HashString MachineOf(int bulletId)
    {
        if (!machines.TryGetValue(bulletId, out var machine))
            machines.Add(bulletId, machine = HashString.Create($"bullet_{bulletId}"));
        return machine;
    }

    /// <summary>
    /// A bullet thrown by another takes that one's slot, since the thrower may be busy with a
    /// different skill by then. Otherwise the slot comes from his current skill; if none is found,
    /// SkillSlot stays at Count, as Launch has set it.
    /// </summary>
    void Inherit(CharacterObject thrower, ObjectHandle parent)
    {
        var controller = thrower.ActionController;
        CancelAttackStep = controller?.CurrentActionCancelAttackStep ?? 0;
        LaunchActionSetExecId = controller?.CurrentActionSetExecId ?? 0;
        if (GameObjectManager.Instance.GetObject(parent, GameObjectManager.ObjectType.Bullet) is BulletObject thrownBy)
            SkillSlot = thrownBy.SkillSlot;
        else if (thrower.Status!.SearchGetSkillSlotBySkillId(controller?.CurrentActionSetSkillId ?? -1, out var slot))
            SkillSlot = slot;
    }

    // Its actions lead it

    /// <summary>Who it was placed at moves in this frame: it is placed there once more.</summary>
    public void PlaceAgain(in BulletPose pose) => poseAgain = pose;

    VisibleObject? IBullet.ThrowersTarget => Thrower is CharacterObject thrower ? thrower.TargetObject : Target;

    public void UpdateTarget()
    {
        if (Thrower is CharacterObject thrower)
            TargetObjectHandle = thrower.TargetObjectHandle;
    }

    public void SetOutTimeline(int timelineId) => Timelines.SetOutTimelineId(timelineId);

    /// <summary>
    /// The offset turns with the bullet: (0, 0, 1) on one turned by 90 degrees about Y lies one
    /// unit along X. The child comes from the thrower's pools, so without him nothing is thrown.
    /// Handle goes along as the parent, for Inherit.
    /// </summary>
    public void LaunchChildBullet(int bulletId, int entryId, Vector3 positionOffset, Quaternion rotationOffset) =>
        Thrower?.Get<CharacterBulletsController>()?.LaunchBullet(bulletId, entryId,
            new(Position + Vector3.Transform(positionOffset, Rotation), Rotation * rotationOffset, TargetObjectHandle, Handle));

    // Each frame

    protected override void OnFrame()
    {
        // Done before the hold is checked, so it follows its bearer even while it is held itself.
        poseAgain?.Place(this);
        poseAgain = null;
        if (IsHeld())
            return;
        // Reached only when not held: a bullet launched during a pause keeps its free first frame
        // until the pause ends.
        isFirstFrame = false;
        if (!Living)
            return;
        if (row.checkMagnetForcePull)
            UpdateMagnetForcePull();
        FsmEventFireAction.Sweep(Machine, actionPause: false);
        LifeTime += Clock.Delta;
        // A lifeTime of 0 or less sets no limit.
        if (row.lifeTime > 0 && LifeTime >= row.lifeTime)
            StartDying();
    }

    /// <summary>The battle stands still, or another has stopped time. A new bullet still leaves the hand.</summary>
    bool IsHeld()
    {
        bool paused = PauseManager.Instance.IsPauseType(BattleMenuPause | BattleSpecialSkillPause);
        if (paused != isPaused)
        {
            isPaused = paused;
            Machine.Runs = !paused;
            ObjectMessage.SendMessage(paused ? ObjectMessage.Type.BeginPause : ObjectMessage.Type.EndPause, Object);
        }
        // During a pause the time stop isn't looked at; a change is noticed in the first frame
        // after it.
        if (paused || isFirstFrame)
            return paused;
        bool stopped = BattleManager.Instance.timeStopManager.TimeStopRunning;
        // The status remembers what was last told, so each change sends one message, not one per
        // frame.
        if (stopped != status.IsTimeStop())
        {
            status.SetTimeStop(stopped);
            ObjectMessage.SendMessage(
                stopped ? ObjectMessage.Type.TimeStopStatusReceived : ObjectMessage.Type.TimeStopStatusRemoved, Object);
        }
        return stopped;
    }

    protected override void OnFrameEnd()
    {
        if (isPaused)
            return;
        // Comes before the check for dying: StartDying only takes the wish back, and the volume
        // itself is deleted here. A time stop doesn't hold this up, but it does stop the fading
        // clock below.
        UpdateAttackCollision();
        if (lifeStatus != LifeStatus.Dying || status.IsTimeStop())
            return;
        dyingTimeElapsed += Clock.Delta;
        if (dyingTimeElapsed >= DyingTimeLimit || Timelines.IsOver)
            lifeStatus = LifeStatus.Dead;
    }

    // Its end

    public void StartDying()
    {
        if (lifeStatus is not (LifeStatus.Living or LifeStatus.Dying))
            return;
        // Set before the event, so that whatever it sets off no longer finds the bullet Living.
        lifeStatus = LifeStatus.Dying;
        Machine.SendEvent("Dead");
        Timelines.StopTimeline();
        UnRegistAttackCollisionData();
    }

    /// <summary>It can be thrown again.</summary>
    public bool IsSpent => Dead && !Timelines.IsPlayingSequentialTimeline;

    /// <summary>Gone at once, until it is thrown again.</summary>
    public void OnReturnPool()
    {
        UnRegistAttackCollisionData();
        // Deleted here directly, without waiting for another OnFrameEnd.
        DeleteAttackCollision();
        Timelines.KillTimeline();
        lifeStatus = LifeStatus.None;
    }

    // What it hears, its thrower hears too

    public override void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        // Cases that break go on to the thrower, those that return end here.
        // BulletOwnerDamageReaction must not go on, as it comes from the thrower's own controller.
        switch (messageType)
        {
            case ObjectMessage.Type.AttackDealt:
                if (Living)
                    Machine.SendEvent("CharacterHit");
                if (Living && row.dieAtCharaHit)
                    StartDying();
                break;
            case ObjectMessage.Type.BulletIgnite when Living: Machine.SendEvent("Ignite"); return;
            case ObjectMessage.Type.BulletOwnerDamageReaction when Living && row.dieAtOwnerDamageReaction: StartDying(); return;
            case ObjectMessage.Type.HpRecover or ObjectMessage.Type.Kill or ObjectMessage.Type.FearPointGet: break;
            default: return;
        }
        if (Thrower is { } thrower)
            ObjectMessage.SendMessage(messageType, thrower.Object, data);
    }
}
