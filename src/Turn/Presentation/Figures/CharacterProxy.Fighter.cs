/*
 * Answers IFighter's questions about this character from its own members, its Fighter and the
 * running battle, and stores nothing itself. Questions that need a Fighter or a battle come out
 * false while there is none. Hear and HasHeard cut a message to the Known bits and cast it to the
 * battle's event type, so what is told and what is asked meet on the same bits.
 */
using static Qov.BaseAffectType;

namespace Qov.dtbattle;

// What those ask who don't know which battle it is.
public sealed partial class CharacterProxy : IFighter
{
    /// <summary>The battle knows three of the messages; the others reach nobody here.</summary>
    const int Known = (int)(PairCharacterMessage.AttackFinish | PairCharacterMessage.AttackCancel | PairCharacterMessage.AttackReady);

    VisibleObject? IFighter.Figure => GetCharacterObject();
    public IFighter? Partner => PairProxy;
    Deeds IFighter.Deeds => ProxyDeeds.All;
    int? IFighter.Rarity => Rare;
    StatueCueSheetKey IFighter.Voice => StatueCueSheetKey;
    bool IFighter.NeedsClip => false;
    bool IFighter.IsBesideAnother => Attribute == CharacterAttribute.Stand;
    bool? IFighter.IsObeyed => ChildHandle.Count > 0;
    bool IFighter.StandsStill => IsPause(pauseCheck: true);
    bool IFighter.IsSpecialRetire => Fighter is { Status.IsSpecialRetire: true };
    bool IFighter.WillRise => Fighter?.Affects.HasBaseAffect(BASE_DT_RATE_RVVL) == true;
    bool IFighter.HasBullet(int bulletId) => IsActiveBulletExist(bulletId);

    bool IFighter.HasStoppedTime(bool reversable) =>
        BattleProxy.BattleManager?.timeStopManager.IsTimeStopCharacter(Handle) == true;

    /// <summary>
    /// A message with none of the Known bits is still passed on, as 0.
    /// </summary>
    public void Hear(PairCharacterMessage message) => ReceiveCoopActionEvent((DTBattleCoopActionEvent)((int)message & Known));
    public bool HasHeard(PairCharacterMessage message) => CheckCoopActionEvent((DTBattleCoopActionEvent)((int)message & Known));

    /// <summary>
    /// The mask is built from pair messages, so it fits only while the skill messages use the same
    /// bits.
    /// </summary>
    public void Hear(SkillCharacterMessage message) =>
        ReceiveSkillCharacterActionEvent((DTBattleSkillCharacterActionEvent)((int)message & Known));
    public bool HasHeard(SkillCharacterMessage message) =>
        IsSkillCharacterActionEvent((DTBattleSkillCharacterActionEvent)((int)message & Known));
}
