using Qov.AI;

namespace Qov;

/// <summary>
/// Makes ready, while an area loads, what its fighters will need: bodies for all who come, doubles for the scenes of special skills, action
/// sets, clips and behaviours. So no frame of the fight has to make them.
/// </summary>
static class ReadyFighters
{
    static StatueActionResourceManager Actions => StatueActionResourceManager.Instance;

    /// <param name="waves">Of an area; none in a match.</param>
    public static void Prepare(IReadOnlyList<WaveInfo> waves)
    {
        StatueInstances.Bodies.Clear();
        var atOnce = new Dictionary<string, int>();
        GameObjectManager.Instance.CheckAllObject((_, item) =>
        {
            if (item is CharacterObject { Status: CharacterStatus status } member)
                PrepareMember(member, status, atOnce);
            return true;
        }, GameObjectManager.ObjectType.Normal);
        foreach (var wave in waves.Reverse().GroupBy(static row => row.waveNum))
            PrepareWave([.. wave], atOnce);
        foreach (var (model, count) in atOnce)
            Actions.Prepare(model, count);
        int all = atOnce.Values.Sum();
        Actions.Prepare(all);
        AIDataManager.Instance.Prepare(all);
    }

    /// <summary>Doubles for the scene of his special skill: himself, and whoever else is in it.</summary>
    static void PrepareMember(CharacterObject member, CharacterStatus status, Dictionary<string, int> atOnce)
    {
        PrepareBody(member.PersonalIdValue, member.CharacterId, atOnce);
        if (StatueSpecialSceneDataTable.GetGuest(status.param.statueId, member.SpSkillVariation) is var (person, model))
            PrepareBody(person, model, atOnce);
    }

    /// <summary>Its enemies, and all who come back in their place.</summary>
    static void PrepareWave(WaveInfo[] rows, Dictionary<string, int> atOnce)
    {
        var statues = Array.ConvertAll(Array.FindAll(rows, static row => row.type == "NORMAL_SET"), static row => row.enemyStatueInfo);
        int comingBack = rows.Where(static row => row.type == "RESPAWN").Sum(static row => row.spawnNum);
        for (int i = 0; i < statues.Length + comingBack && statues.Length > 0; i++)
            if (statues[i % statues.Length] is { } statue)
                foreach (string model in statue.modelDataList.Take(2))
                    PrepareBody(statue.personalSituationId, model, i < statues.Length ? atOnce : null);
    }

    static void PrepareBody(int person, string model, Dictionary<string, int>? atOnce)
    {
        if (StatueInstances.Bodies.Prepare(person, model) is not { } body || atOnce is null)
            return;
        int count = atOnce[model] = atOnce.GetValueOrDefault(model) + 1;
        if (count > 1 || body.Get<CharacterObject>() is not { } character || body.GetBelow<Figure>()?.Model is not { } figure)
            return;
        foreach (var clip in Actions.GetClips(model, character.CommonAnimationType))
            figure.Prepare(clip);
    }
}
