/*
 * Plays the player's part in a battle of turns by answering its requests for input. PushEvent
 * hands each request for a known actor to Choose, which picks a button as the chosen way demands,
 * and returns it through the request's callback. For Thinks, Aims pairs each usable button with
 * the targets it may have, and Worth estimates the gain from damage, healing and fixed values,
 * using the battle's own damage rules. Battle must be set before the first event arrives.
 */
using GwSystem.GwObject;

namespace Qov.dtbattle.Bench;

/// <summary>Somebody who presses the buttons of turns himself.</summary>
/// <param name="way">What he knows.</param>
sealed class Choices(Choices.Way way) : IBattlePresentation
{
    public enum Way
    {
        /// <summary>One button, at whoever stands first.</summary>
        Hammers,

        /// <summary>Whatever is ready, the strongest first, at whoever stands first.</summary>
        Spends,

        /// <summary>He looks whom it hits, and what it is worth there.</summary>
        Thinks,
    }

    /// <summary>
    /// The order matters: Spends takes the first usable one, Thinks falls back on the last, and of
    /// equal worths MaxBy keeps the earlier.
    /// </summary>
    static readonly DTBattleButtonType[] buttons =
    [
        DTBattleButtonType.SpSkill2, DTBattleButtonType.SpSkill1, DTBattleButtonType.Assist, DTBattleButtonType.Skill2,
        DTBattleButtonType.Skill1, DTBattleButtonType.Attack,
    ];

    public BattleManager Battle { get; set; } = null!;

    public bool HasPlayer => true;

    public void PushEvent(BattleUIEventType type, CustomEventMessageData command)
    {
        // The answer is given before the event is marked complete. Other events are just marked,
        // so that the battle doesn't wait for them.
        if (command is BattleUIInputCommand asked && Battle.GetCharacter(asked.handle) is { } actor)
            asked.touchCallbackFunc(Choose(actor));
        command.IsEventComplete = true;
    }

    DTBattleButtonType Choose(Character actor)
    {
        if (way == Way.Hammers)
            return DTBattleButtonType.Attack;
        // This comes before the buttons are filtered, so CanUseSkill is asked after the reversal
        // has been sent. Hammers has returned by then and doesn't use it.
        if (Battle.reversalManager.CanUseReversalMode())
            Battle.SendEvent(BattleProxyEventType.ReversalUse, true);
        var usable = buttons.Where(button => actor.CanUseSkill(button, true, false)).ToList();
        if (way == Way.Spends)
            return usable[0];
        var (best, whom, _) = usable.SelectMany(button => Aims(actor, button))
            .DefaultIfEmpty((Button: usable[^1], Whom: default, Worth: 0.0)).MaxBy(static choice => choice.Worth);
        // The callback carries a button and no target, so the target is set on the battle first.
        Battle.SetTarget(actor.Handle, whom);
        return best;
    }

    IEnumerable<(DTBattleButtonType Button, ObjectHandle Whom, double Worth)> Aims(Character actor, DTBattleButtonType button)
    {
        var skill = actor.GetSkillParameter(button)!;
        // Worth is divided by the wait that the skill costs: 1.2 with a wait of 3 counts 0.4, less
        // than 0.5 with a wait of 1.
        foreach (var member in Battle.teamManager.Members())
            if (member.IsFront && Battle.GetCharacter(member.handle) is { IsDead: false } aim && actor.CheckSkillTarget(aim.Handle, skill))
                yield return (button, aim.Handle, Worth(actor, skill, aim) / skill.SkillWait);
    }

    double Worth(Character actor, SkillParameter skill, Character aim)
    {
        double sum = 0;
        // A skill has up to two halves, and their worths are added; a missing half counts nothing.
        for (int half = 0; half < 2; half++)
            if (skill.GetCategoryData(half) is { } data)
                sum += Reached(actor, data, aim).Sum(one => data.ProcessType switch
                {
                    DTSkillProcessType.DAMAGE => Blow(actor, skill, one),
                    DTSkillProcessType.HEAL => Healing(actor, skill, one),
                    DTSkillProcessType.BUFF => 0.25,
                    DTSkillProcessType.WORLD or DTSkillProcessType.GORVEMNILE => 0.8,
                    _ => 0,
                });
        return sum;
    }

    IEnumerable<Character> Reached(Character actor, dtSkillCategory half, Character aim)
    {
        var side = Battle.teamManager.GetTeamType(actor.Handle);
        // Whatever isn't aimed at enemies counts as aimed at his own side. Below, the comparison
        // reads (teamType == side) == isOwn, so for ENEMY_ALL it keeps those of the other side.
        bool isOwn = half.TargetType is not (DTSkillTargetType.ENEMY or DTSkillTargetType.ENEMY_ALL);
        return half.TargetType switch
        {
            DTSkillTargetType.ENEMY or DTSkillTargetType.TEAM => [aim],
            DTSkillTargetType.TEAM_MINE => [actor],
            _ => Battle.teamManager.Members().Where(member => member.IsFront && member.teamType == side == isOwn)
                .Select(member => Battle.GetCharacter(member.handle)).OfType<Character>().Where(static one => !one.IsDead),
        };
    }

    double Blow(Character actor, SkillParameter skill, Character whom)
    {
        double damage = DamageRules.Damage(new(Rank(skill), actor.Status.Offense, whom.Status.Defense, 10000)
        {
            typeAffinity = whom.Status.CalcStatueTypeAffinity(actor.Status, out _),
        }, Battle.DamageParam!);
        double felt = Math.Min(damage, whom.Status.Hp);
        // Share of all his life, plus half the share of what he has left, so finishing somebody is
        // favoured. With 400 of 1000 left, a blow of 300 is worth 0.3 + 0.375 = 0.675. One of 900
        // is cut to 400 and gives 0.4 + 0.5 = 0.9.
        return felt / whom.Status.MaxHp + 0.5 * felt / whom.Status.Hp;
    }

    double Healing(Character actor, SkillParameter skill, Character whom)
    {
        // Heal gives healing as a negative number, hence the minus. What goes beyond full life is
        // worth nothing: 500 for somebody at 800 of 1000 counts as 200, which gives 0.3.
        double heal = -DamageRules.Heal(Rank(skill), actor.Status.Offense, 1, 0, 10000, Battle.DamageParam!);
        return 1.5 * Math.Min(heal, whom.Status.MaxHp - whom.Status.Hp) / whom.Status.MaxHp;
    }

    static long Rank(SkillParameter skill) => DtBattleDamageRankTable.GetDamageRankRate()![skill.DamageRank];
}
