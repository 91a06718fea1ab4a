using Qov.dtbattle;
using static Qov.AssistStatueAddParamCalculator;

namespace Qov;

/// <summary>What an assist is to bring most of.</summary>
public enum AutoSetType { TotalPower, Atk, Def, Hp }

/// <summary>Ranks statues by what they would bring to one member as his assists.</summary>
/// <param name="battle">Its rules count.</param>
/// <param name="mode">Against the house or against players.</param>
/// <param name="parent">The member's type.</param>
public sealed class AssistAutoSet(BattleType battle, BattleMode mode, StatueType parent)
{
    const float third = 0.3333f;

    /// <summary>In the battles whose teams are looked at.</summary>
    public static AssistAutoSet For(StatueInfo? member) => new(FormationSceneManager.Instance.EditedBattle,
        VorlanQuestSceneManager.Instance.CurrentBattleMode, member?.statueType ?? StatueType.None);

    public AddParam Gives(StatueInfo statue) =>
        battle == BattleType.Battle ? CalcBonusParam(statue) : DTCalcAddParam([statue], parent, mode);

    /// <summary>The best first. Where turns are taken, equal ones go by all that they bring, then by their number; then the older one.
    /// </summary>
    public List<StatueInfo> Rank(IEnumerable<StatueInfo> statues, AutoSetType type)
    {
        var rated = statues.Select(statue => (statue, gives: Gives(statue))).OrderByDescending(item => Worth(item.gives, type));
        if (battle != BattleType.Battle)
            rated = rated.ThenByDescending(static item => Total(item.gives))
                .ThenBy(static item => AutoFormation.NumberOf(item.statue.statueId));
        return [.. rated.ThenBy(static item => item.statue.statueuId).Select(static item => item.statue)];
    }

    static int Worth(AddParam gives, AutoSetType type) => type switch
    {
        AutoSetType.Atk => gives.atk,
        AutoSetType.Def => gives.def,
        AutoSetType.Hp => gives.hp,
        _ => Total(gives),
    };

    static int Total(AddParam gives) => gives.atk + gives.def + (int)MathF.Floor(gives.hp * third);
}
