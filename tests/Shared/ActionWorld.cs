/*
 * Sets up managers and tables so that a test can put fighters into an action battle without a real
 * quest. Create comes first, because Fighter registers with a manager made there. UseTables is for
 * tests that need the game's own affects, abilities and skills; it leaves the plain damage rows
 * and the empty model table of Create in place.
 */
namespace Qov.Tests.Battle;

/// <summary>The least that fighters of the action battle need around them.</summary>
static class ActionWorld
{
    /// <summary>
    /// Every fighter starts with this, so tests can work out what is left after a blow.
    /// </summary>
    public const int Hp = 1000;

    public static void Create()
    {
        // All managers are made before the mode is changed below, which already needs the instance
        // of BattleManager.
        foreach (var create in new Action[] { () => BattleManager.CreateInstance(), () => GameObjectManager.CreateInstance(),
            () => CollisionManager.CreateInstance(), () => AttackCollisionManager.CreateInstance(),
            () => PauseManager.CreateInstance(), () => TeamManager.CreateInstance() })
            create();
        BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
        BattleDamageParam.Use(plainDamage);
        ModelTable.Use(new()); // nobody is faster or bigger than another
    }

    /// <summary>Those of the game.</summary>
    public static void UseTables()
    {
        // Loaded from the game's content, so results that rest on these tables change with it.
        AffectTableManager.Use(GameTables.Table<AffectTable>("affect_table"));
        AbilityDataTable.UseInActionBattles(GameTables.Table<AbilityDataTable>("ability_data_table"));
        StateAbnormalityTable.Use(GameTables.Table<StateAbnormalityTable>("state_abnormality_table"));
        CharacteristicSkillParameter.Use(GameTables.Table<CharacteristicSkillParameter>("characterestic_skill_parameter"));
        SkillDataTable.Use(GameTables.Table<SkillDataTable>("skill_data_table"));
    }

    /// <summary>Rows that make the sums easy, without any spread: for quests, then against players.</summary>
    static readonly BattleDamageParam plainDamage = new()
    {
        param =
        [
            new() { OffensePowerCoeff = 100, DefensePowerCoeff = 100, MinimumDamageGuarantee = 0.1f, CriticalDamagePercent = 150 },
            new() { OffensePowerCoeff = 100, DefensePowerCoeff = 2, CriticalDamagePercent = 150, DefensePowerIgnoreCounterCoeff = 1000 },
        ],
    };

    /// <summary>
    /// The fighter gets its receiver for attacks, is registered and joins its side before its HP
    /// are set through the status, which is cast to the kind that characters have.
    /// </summary>
    public static CharacterObject Fighter(CharacterSide side)
    {
        var fighter = new SceneObject("fighter").Add<CharacterObject>();
        fighter.Object.Add<AttackReceiver>();
        GameObjectManager.Instance.Add(fighter, GameObjectManager.ObjectType.Normal);
        fighter.JoinSide(side);
        ((CharacterStatus)fighter.Status!).InitializeHp(Hp);
        return fighter;
    }
}
