/*
 * Answers callers who know a battle character only as IFighter or IFigure, out of its status, its
 * pair and its action controller. The members are explicit, so they show only through the
 * interfaces, and nothing is stored here.
 */
using GwSystem.GwMotora;

namespace Qov;

// What those ask who don't know which battle it is.
public partial class CharacterObject : IFighter, IFigure
{
    IFighter IFigure.Fighter => this;
    VisibleObject IFighter.Figure => this;
    IFighter? IFighter.Partner => PairCharacter;
    Deeds IFighter.Deeds => CharacterDeeds.All;
    int? IFighter.Rarity => (int)status.GetRarity();
    StatueCueSheetKey IFighter.Voice => statueCueSheetKey;
    bool IFighter.NeedsClip => true;
    bool IFighter.IsBesideAnother => !IsMainCharacter;
    bool IFighter.StandsStill => status.IsTimeStop();
    bool IFighter.IsSpecialRetire => status.IsSpecialRetire();
    bool IFighter.WillRise => status.IsReviveReserved();

    /// <summary>
    /// Three answers: null without a valid handle, true while the handle still finds a character,
    /// false when it finds none any more.
    /// </summary>
    bool? IFighter.IsObeyed =>
        SlaveCharacterHandle.Valid ? GameObjectManager.Instance.GetObject<CharacterObject>(SlaveCharacterHandle) is not null : null;

    bool IFighter.HasStoppedTime(bool reversable) => BattleManager.Instance.timeStopManager.IsTimeStopperCharacter(this, reversable);
    bool IFighter.HasBullet(int bulletId) => Get<CharacterBulletsController>()?.IsActiveBulletExist(bulletId) == true;

    /// <summary>
    /// Without an action controller a message is lost, and HasHeard then answers false.
    /// </summary>
    void IFighter.Hear(PairCharacterMessage message) => ActionController?.ReceivePairCharacterMessage(message);
    bool IFighter.HasHeard(PairCharacterMessage message) => ActionController?.IsPairCharacterMessage(message) == true;
    void IFighter.Hear(SkillCharacterMessage message) => ActionController?.ReceiveSkillCharacterMessage(message);
    bool IFighter.HasHeard(SkillCharacterMessage message) => ActionController?.IsSkillCharacterMessage(message) == true;
}
