/*
 * Carries a thrown bullet from launch to hit and back to its pool. Init must come first, since it
 * adds the state machine and event controller that Launch uses; Launch sets place and target and
 * starts action set and timeline. RegistAttackCollisionData arms the blow, and OnFrame ages the
 * bullet and looks for the hit. StartDying leaves time to fade before returnToPool is called, and
 * after OnReturnPool frames do nothing until the next Launch.
 */
using System.Numerics;
using GwSystem.GwMotora;
using GwSystem.GwTool;

namespace Qov.dtbattle;

/// <summary>Where a bullet begins, and whom it is for; without one it begins at its owner and is for his target.</summary>
public readonly record struct BulletLaunchParameter(Vector3 Position, Quaternion Rotation, ObjectHandle Target);

/// <summary>Something thrown. Its action set leads it on; where it meets its target it counts as a blow of who has thrown it.</summary>
public sealed partial class BulletObject : VisibleObject
{
    public enum LifeStatusType { None, Living, Dying }

    const float HitLength = 0.35f, NearLength = 1;

    /// <summary>So long its light may fade.</summary>
    const float DyingSec = 1.2f;

    readonly SequentialTimelinePlayer timeline = new();
    BulletParameter.Param row = new();
    CharacterProxy? owner;
    Action<BulletObject>? returnToPool;
    StateMachine machine = null!;
    /// <summary>
    /// Null while the bullet can't hurt: before it is armed, after its hit and once it is dying.
    /// </summary>
    AttackHitEventInfo? blow;
    /// <summary>
    /// lifeTime counts seconds of the present stage, starting over when the bullet begins to die;
    /// lastLength is the distance at the previous hit check.
    /// </summary>
    float lifeTime, lastLength;

    public LifeStatusType LifeStatus { get; private set; }
    public ObjectHandle TargetHandle { get; private set; }
    public CharacterObject? Owner => owner?.GetCharacterObject();
    public CharacterObject? Target => CharacterProxyManager.Instance.GetObject(TargetHandle, ObjectType.Character) as CharacterObject;

    /// <summary>It hangs in the air while time stands still.</summary>
    public bool IsMoveForbid => IsHeld || (LifeStatus != LifeStatusType.Living && row.stopMoveOnDying);

    static bool IsHeld => BattleProxy.BattleManager is { timeStopManager.TimeStopRunning: true };

    public void Init(CharacterProxy thrower, BulletParameter.Param parameter, Action<BulletObject> onEnd)
    {
        owner = thrower;
        row = parameter;
        returnToPool = onEnd;
        machine = Object.Add<StateMachine>();
        Object.Add<TimelineFrameEventController>();
    }

    public void Launch(int entryId, BulletLaunchParameter? launch)
    {
        if (owner is null || Owner is not { } thrower)
        {
            returnToPool?.Invoke(this);
            return;
        }
        Position = launch?.Position ?? thrower.Position;
        Rotation = launch?.Rotation ?? thrower.Rotation;
        // With no target either, the handle is the default one.
        TargetHandle = launch?.Target ?? owner.CurrentSkillTargetList.FirstOrDefault();
        LifeStatus = LifeStatusType.Living;
        lifeTime = 0;
        blow = null;
        machine.Install(StatueActionResourceManager.Instance.SearchGetActionSetData(owner.CharacterId,
            HashString.Create($"bullet_{row.bulletId}")));
        machine.SendEvent(GameConst.GetActionSetEntryEventName(entryId));
        timeline.Setup(Object.Get<TimelineFrameEventController>()!, row.bulletId, row.frameEventIdIn, row.frameEventIdLoop,
            row.frameEventIdOut,
            burstPlayIn: !row.waitInFrameEventEnd);
        timeline.Play();
    }

    public void Ignite() => machine.SendEvent("Ignite");

    /// <summary>From now on it hurts.</summary>
    public void RegistAttackCollisionData(in AttackHitEventInfo hit)
    {
        blow = hit;
        // No earlier distance yet, so the first check can't take the bullet for one that has flown
        // past.
        lastLength = float.MaxValue;
    }

    protected override void OnFrame()
    {
        // Leaves before lifeTime grows, so stopped time neither ages nor fades the bullet.
        if (IsHeld || LifeStatus == LifeStatusType.None)
            return;
        timeline.Update();
        lifeTime += Clock.Delta;
        if (LifeStatus == LifeStatusType.Dying)
        {
            if (lifeTime >= DyingSec)
                returnToPool?.Invoke(this);
            return;
        }
        FsmEventFireAction.Sweep(machine, actionPause: false);
        // A row with 0 sets no end by time. In the frame where time runs out, no hit is looked
        // for.
        if (row.lifeTime > 0 && lifeTime >= row.lifeTime)
            StartDying();
        else
            CheckHit();
    }

    /// <summary>It hits where it is near enough, or has just flown past.</summary>
    void CheckHit()
    {
        if (blow is not { } hit || Target is not { } target || owner is null)
            return;
        // Height is left out, so only the distance along the ground counts.
        float length = ((target.Position - Position) with { Y = 0 }).Length();
        // Catches a bullet that leaps over the hit range between frames: 0.8 before and 0.9 now
        // counts, though it was never within 0.35.
        bool hasPassed = lastLength < NearLength && length > lastLength;
        lastLength = length;
        if (length >= HitLength && !hasPassed)
            return;
        // Cleared before the event goes out, so one arming gives one hit; a bullet that flies on
        // must be armed again.
        blow = null;
        owner.OnAttackHitEvent(hit with { handle = owner.Handle, hitHandle = default, burretId = row.bulletId });
        if (row.dieAtCharaHit)
            StartDying();
    }

    public void StartDying()
    {
        // A second call would start the fading over and send "Dead" again.
        if (LifeStatus != LifeStatusType.Living)
            return;
        LifeStatus = LifeStatusType.Dying;
        lifeTime = 0;
        blow = null;
        machine.SendEvent("Dead");
        timeline.Stop();
    }

    /// <summary>Gone at once, until it is thrown again.</summary>
    public void OnReturnPool()
    {
        timeline.Kill();
        LifeStatus = LifeStatusType.None;
        blow = null;
    }
}
