/*
 * Replaces a team's main character with a teammate. Enter looks up the main character, lets
 * FindSlot pick a slot by changeType, pushes an event for the change, warps the newcomer relative
 * to the acting character and then heals it or hands on a buff, as effectType says. What HandedOn
 * finds is read before the event and given after it. DoPlayerCharacterChange only pushes a request
 * and leaves the swap to whoever handles that event.
 */
using System.Numerics;

namespace Qov;

/// <summary>Gives way to another of its team.</summary>
public sealed partial class DoChangePlayerCharacter : InstantAction<CharacterObject>
{
    public enum ChangeType { LowestHpMember, NextIconMember }

    public enum EffectType
    {
        None, RecoverHp,

        /// <summary>Heals, and hands on what worked on the one who goes.</summary>
        PlayerChangeAffect,
    }

    [Authored] public ChangeType changeType = ChangeType.LowestHpMember;

    /// <summary>Where the other one comes, as this one sees it.</summary>
    [Authored] public Vector3 positionOffset = default;
    [Authored] public EffectType effectType = EffectType.None;
    [Authored] public bool killSelf, changeEffectNone;

    protected override void Enter(CharacterObject character)
    {
        if (BattleUtility.GetStatueMainCharacter(character) is not { Status: { } status } main || status.IsDead())
            return;
        // Comes before the search for a slot, so the kill stands even if nobody can take over.
        if (killSelf)
            status.ForceKill();
        if (main.MyTeam is not { } team || FindSlot(team, main) is not (>= 0 and var slot) || team.GetUnitCharacter(slot) is not { } next)
            return;
        next.TimelineController?.ChangeEffectNone = changeEffectNone;
        var handedOn = effectType == EffectType.PlayerChangeAffect ? HandedOn(main) : null;
        // Left out only if the one who goes was killed in PVP; the warp and the effects below
        // still follow.
        if (!killSelf || BattleManager.Instance.battleMode != BattleManager.BattleMode.PVP)
            BattleManager.Instance.PushEvent(BattleManager.BattleEventType.UnitChangeTrigger, team.GetControllerCharacter(), slot, 1);
        // The offset turns with the acting character: (0, 0, 2) is two units along its own Z axis,
        // whichever way it faces.
        next.Warp(character.Position, character.Position + Vector3.Transform(positionOffset, character.Rotation));
        if (effectType == EffectType.None)
            return;
        // Without a current skill the percentage is 0, and the message is still sent.
        bool hasSkill = character.GetCurrentActionSkillSlot(out var skill);
        DoRecoverHealth.Heal(next, hasSkill ? character.Status?.GetSkillParameter(skill, SkillParamIndex.RecoverPercent) ?? 0 : 0);
        if (handedOn is { } given)
        {
            // With -1 each effect keeps the use limit of its own row. The one who goes counts as
            // the dealer.
            next.Affect.SetBuff(given.buff, given.level, usableCount: -1, character.Handle, skill);
            next.PairCharacter?.Affect.SetBuff(given.buff, given.level, usableCount: -1, character.Handle, skill);
        }
        if (effectType == EffectType.PlayerChangeAffect)
            character.Affect.RemoveGroupBuffs(BuffGroup.after_group);
    }

    int FindSlot(TeamController team, CharacterObject leaving)
    {
        int count = team.GetTeamMemberNum();
        if (changeType == ChangeType.NextIconMember)
        {
            // Icon 0 is passed over; the first icon whose slot holds somebody able to come wins.
            for (int icon = 1; icon < count; icon++)
                if (team.ChangeUIIdxToSlotIdx(icon) is >= 0 and var slot && LifeOf(slot) is not null)
                    return slot;
            return -1;
        }
        var (best, least) = (-1, float.MaxValue);
        // A tie goes to the later slot: rates of 0.5, 0.3 and 0.3 give slot 2. If nobody can come,
        // best stays -1.
        for (int slot = 0; slot < count; slot++)
            if (LifeOf(slot) is > 0 and var life && life <= least)
            {
                best = slot;
                least = life;
            }
        return best;

        // Null for one who can't come.
        float? LifeOf(int slot) => team.GetUnitCharacter(slot) is { Status: { } status } member && member != leaving && !status.IsDead()
            && team.IsEnableChangeUnit(slot, true) ? status.GetLeftHpRate() : null;
    }

    /// <summary>
    /// The last effect of this type must belong to a buff that is still held and that names a next
    /// one; otherwise nothing is handed on.
    /// </summary>
    static (HashString buff, int level)? HandedOn(CharacterObject main) =>
        main.Affect.LastBaseAffect(BaseAffectType.BASE_ENCHAT_AFTER, ignorePrvs: true) is { } last
            && main.Affect.GetBuffParam(last.buffUniqueId) is { nextBuff.Valid: true } buff ? (buff.nextBuff, last.level) : null;
}

/// <summary>Who came for one action gives way to the one before.</summary>
public sealed partial class DoPlayerCharacterChange : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) =>
        BattleManager.Instance.PushEvent(BattleManager.BattleEventType.PlayerChangeRequest, character, 3);
}
