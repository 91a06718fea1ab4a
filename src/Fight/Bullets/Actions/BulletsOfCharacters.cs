using GwSystem.GwMotora;

namespace Qov;

// What characters do with their bullets, and what they ask of them.

/// <summary>Throws a bullet at its target.</summary>
public partial class DoLaunchBullet : InstantAction
{
    [Authored, Names("bullet")] public int bulletId;
}

/// <summary>In the turn battle: after a while, or one at each of its targets.</summary>
public sealed partial class DoLaunchBulletTargetDelay : DoLaunchBullet
{
    [Authored] public int entryId;
    [Authored] public float delayTime;
    [Authored] public dtbattle.DTBattleBulletTargetType targetType = dtbattle.DTBattleBulletTargetType.Self;
}

/// <summary>Ends its bullets of a kind.</summary>
public sealed partial class DoEraseBullet : InstantAction
{
    [Authored, Names("bullet")] public int bulletId;
    [Authored] public bool erasePairCharacterBullet;
}

/// <summary>Lets its bullets of a kind go off.</summary>
public sealed partial class DoSendBulletMessage : InstantAction
{
    public enum MessageType { Ignite }

    [Authored, Names("bullet")] public int bulletId;
    [Authored] public MessageType messageType = MessageType.Ignite;
    [Authored] public bool sendPairCharacter;
}

/// <summary>One of its bullets flies.</summary>
public partial class FsmEventBulletExist : FsmEventFireAction
{
    [Authored, Names("bullet")] public int bulletId;
    [Authored] public bool checkPairBullet;
    [Authored(Event = true)] public string eventName = "BulletExist";

    protected virtual bool Wanted => true;

    protected override void OnEnter()
    {
        base.OnEnter();
        Finish();
    }

    public override void CheckEventFire()
    {
        bool isPairAsked = checkPairBullet && Fighter?.Partner is not null;
        if (Exists(Fighter) == Wanted || (isPairAsked && Exists(Fighter!.Partner) == Wanted))
            FireEvent(eventName);
    }

    bool Exists(IFighter? thrower) => thrower?.HasBullet(bulletId) == true;
}

/// <summary>None of them flies any more.</summary>
public sealed partial class FsmEventBulletNotExist : FsmEventBulletExist
{
    protected override bool Wanted => false;
}
