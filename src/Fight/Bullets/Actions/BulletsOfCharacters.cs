using GwSystem.GwMotora;

namespace Qov;

// What characters do with their bullets, and what they ask of them.

/// <summary>Throws a bullet at its target.</summary>
public partial class DoLaunchBullet : InstantAction
{
    [Authored(Names = "bullet")] public int bulletId;

    protected override void Enter(CharacterObject character) => character.Get<CharacterBulletsController>()?.LaunchBullet(bulletId);
}

/// <summary>In the turn battle: after a while, or one at each of its targets.</summary>
public sealed partial class DoLaunchBulletTargetDelay : DoLaunchBullet
{
    [Authored] public int entryId;
    [Authored] public float delayTime;
    [Authored] public dtbattle.DTBattleBulletTargetType targetType = dtbattle.DTBattleBulletTargetType.Self;

    protected override void Enter(CharacterObject character) { }
}

/// <summary>Ends its bullets of a kind.</summary>
public sealed partial class DoEraseBullet : InstantAction
{
    [Authored(Names = "bullet")] public int bulletId;
    [Authored] public bool erasePairCharacterBullet;

    protected override void Enter(CharacterObject character)
    {
        character.Get<CharacterBulletsController>()?.EraseAllBullets(bulletId);
        if (erasePairCharacterBullet)
            character.PairCharacter?.Get<CharacterBulletsController>()?.EraseAllBullets(bulletId);
    }
}

/// <summary>Lets its bullets of a kind go off.</summary>
public sealed partial class DoSendBulletMessage : InstantAction
{
    public enum MessageType { Ignite }

    [Authored(Names = "bullet")] public int bulletId;
    [Authored] public MessageType messageType = MessageType.Ignite;
    [Authored] public bool sendPairCharacter;

    protected override void Enter(CharacterObject character)
    {
        character.Get<CharacterBulletsController>()?.SendMessageToAllBullets(bulletId, ObjectMessage.Type.BulletIgnite);
        if (sendPairCharacter)
            character.PairCharacter?.Get<CharacterBulletsController>()?.SendMessageToAllBullets(bulletId, ObjectMessage.Type.BulletIgnite);
    }
}

/// <summary>One of its bullets flies.</summary>
public partial class FsmEventBulletExist : FsmEventFireAction
{
    [Authored(Names = "bullet")] public int bulletId;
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
        var (pair, pairProxy) = checkPairBullet ? (Character?.PairCharacter, Proxy?.PairProxy) : default;
        bool hasPair = pair is not null || pairProxy is not null;
        if (Exists(Character, Proxy) == Wanted || (hasPair && Exists(pair, pairProxy) == Wanted))
            FireEvent(eventName);
    }
}

/// <summary>It has learned enough to throw another one.</summary>
public sealed partial class FsmEventAdditionalBulletLaunch : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "AdditionalBullet";

    protected override void OnEnter()
    {
        base.OnEnter();
        Finish();
    }

    public override void CheckEventFire()
    {
        if (Character?.ExpertStage?.AdditionalBulletLaunch == true)
            FireEvent(eventName);
    }
}

/// <summary>None of them flies any more.</summary>
public sealed partial class FsmEventBulletNotExist : FsmEventBulletExist
{
    protected override bool Wanted => false;
}
