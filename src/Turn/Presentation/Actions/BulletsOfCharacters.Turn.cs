/*
 * Passes the bullet actions of a character on to its proxy as soon as they are entered. Erasing
 * and igniting can include the paired character, and without one that part is left out.
 */
using GwSystem.GwMotora;

namespace Qov;

partial class DoLaunchBullet
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.LaunchBullet(bulletId, 0);
}

partial class DoLaunchBulletTargetDelay
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.SetBulletDelayInfo(bulletId, entryId, targetType, delayTime);
}

partial class DoEraseBullet
{
    protected override void Enter(dtbattle.CharacterProxy proxy)
    {
        proxy.EraseBullets(bulletId);
        if (erasePairCharacterBullet)
            proxy.PairProxy?.EraseBullets(bulletId);
    }
}

partial class DoSendBulletMessage
{
    protected override void Enter(dtbattle.CharacterProxy proxy)
    {
        proxy.IgniteBullets(bulletId);
        if (sendPairCharacter)
            proxy.PairProxy?.IgniteBullets(bulletId);
    }
}

partial class FsmEventBulletExist
{
    /// <summary>
    /// The character's own controller has the last word, even with false; the proxy is asked only
    /// if there is no character or no controller.
    /// </summary>
    bool Exists(CharacterObject? character, dtbattle.CharacterProxy? proxy) =>
        character?.Get<CharacterBulletsController>()?.IsActiveBulletExist(bulletId) ?? proxy?.IsActiveBulletExist(bulletId) ?? false;
}
