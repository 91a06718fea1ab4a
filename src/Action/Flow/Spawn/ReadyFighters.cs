using Qov.AI;

namespace Qov;

/// <summary>
/// Makes ready, while an area loads, what its fighters will need: bodies and shots for all who come, doubles for the scenes of special
/// skills, action sets, clips, minds. So no frame of the fight has to make them.
/// </summary>
static class ReadyFighters
{
    static SpareBodies Bodies => StatueInstances.Bodies;

    /// <param name="waves">Of an area; none in a match.</param>
    public static void Prepare(IReadOnlyList<BaseSpawn> waves)
    {
        Clear();
        Shapes.GetReady();
        PrepareQuestions();
        BattleManager.Instance.ExpectDefeats(waves.Sum(static wave => wave.AtOnce));
        var atOnce = new List<SceneObject?>();
        GameObjectManager.Instance.CheckAllObject((_, item) =>
        {
            if (item is CharacterObject { Status: CharacterStatus status } member)
                PrepareScene(member, status, atOnce);
            return true;
        }, GameObjectManager.ObjectType.Normal);
        foreach (var wave in waves)
            PrepareWave(wave, atOnce);
        var figures = atOnce.Select(static body => body?.Get<CharacterObject>()).OfType<CharacterObject>().Select(static character =>
            (character.CharacterId, character.CommonAnimationType, character.Object.GetBelow<Figure>()?.Model)).ToList();
        StatueActionResourceManager.Instance.Prepare(figures);
        AIDataManager.Instance.Prepare(figures.Count);
    }

    /// <summary>What blows and buffs ask for. How two things of a kind are compared is made when it is first asked.</summary>
    static void PrepareQuestions()
    {
        foreach (string ability in StateAbnormalityTable.All.SelectMany(static row => row.abilities))
            for (int level = GameConst.AffectLevelMin; level <= GameConst.AffectLevelMax; level++)
                AbilityDataTable.EffectsOf(ability, level);
        ReadyFight.Compare<(StatueType, StatueType)>();
        ReadyFight.Compare<AttackData.Option>();
        ReadyFight.Compare<BulletObject>();
        ReadyFight.Compare<QovObject>();
        ReadyFight.Compare<BattleManager.BattleEvent>();
        ReadyFight.Compare<VorlanJudgeState>();
        ReadyFight.Compare<VSJudgeState>();
    }

    /// <summary>Whoever has not come by now doesn't come any more.</summary>
    public static void Clear()
    {
        StatueInstances.ForgetSpares();
        BulletManager.Instance.ForgetSpares();
    }

    /// <summary>A member's double, and whoever else is in the scene of his special skill.</summary>
    static void PrepareScene(CharacterObject member, CharacterStatus status, List<SceneObject?> atOnce)
    {
        atOnce.Add(Bodies.Prepare(member.PersonalIdValue, member.CharacterId));
        if (member.UsableStatue) // the others have come already, with all that they throw
            BulletManager.Instance.Prepare(member.CharacterId);
        atOnce.AddRange(PrepareCalled(member).Select(static called => called.Object));
        if (StatueSpecialSceneDataTable.GetGuest(status.param.statueId, member.SpSkillVariation) is var (person, model))
            atOnce.Add(Bodies.Prepare(person, model));
    }

    /// <summary>Whom he may call; again whenever nobody sees it.</summary>
    public static List<CharacterObject> PrepareCalled(CharacterObject? caller)
    {
        if (caller is null)
            return [];
        var called = Summons.Prepare(caller);
        foreach (var one in called)
            BulletManager.Instance.Prepare(one.CharacterId);
        return called;
    }

    /// <summary>Its enemies, and all who come back in their place.</summary>
    static void PrepareWave(BaseSpawn wave, List<SceneObject?> atOnce)
    {
        int comers = 0;
        foreach (var entry in wave.Coming)
        {
            bool isWithOthers = comers++ < 2 * wave.AtOnce; // who comes back may find the one before him still on the ground
            foreach (var character in StatueInstances.Prepare(entry))
            {
                if (isWithOthers)
                    atOnce.AddRange([character.Object, .. PrepareCalled(character).Select(static called => called.Object)]);
                BulletManager.Instance.Prepare(character.CharacterId);
                character.SetVorlanEffect(VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo()?.abilityInfo);
            }
        }
    }
}
