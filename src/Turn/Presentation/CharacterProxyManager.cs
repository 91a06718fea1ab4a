using System.Numerics;
using System.Runtime.InteropServices;
using GwSystem.GwIO;

namespace Qov.dtbattle;

/// <summary>Owns all that the turn battle shows of its characters: a proxy for each handle, and their models.</summary>
public partial class CharacterProxyManager : HostedSingleton<CharacterProxyManager>
{
    readonly ListDictionary<int, CharacterProxy> characterProxyList = new();
    readonly Dictionary<int, CharacterObject> models = [];
    readonly List<ObjectHandle> retireList = new(MostInATeam * 2);

    protected override string GetObjectName() => "CharacterProxyManager";

    public List<CharacterProxy> Proxies => characterProxyList.valueList;

    /// <summary>The middle of the area's places.</summary>
    public Vector3 PivotPosition { get; set; }

    public override void OnFrame()
    {
        UpdatePause(Clock.Delta);
        Each(static proxy => proxy.OnFrame(Clock.Delta));
    }

    public override void OnFrameEnd() => Each(static proxy => proxy.OnFrameEnd(Clock.Delta));

    /// <summary>Who comes meanwhile has his turn the next time.</summary>
    public void Each(Action<CharacterProxy> step)
    {
        for (int i = characterProxyList.valueList.Count - 1; i >= 0; i = Math.Min(i, characterProxyList.valueList.Count) - 1)
            step(characterProxyList.valueList[i]);
    }

    public CharacterProxy? GetCharacterProxy(ObjectHandle handle) =>
        characterProxyList.TryGetValue(handle.Id, out var proxy) ? proxy : null;

    /// <summary>Somebody alone, as the target of something.</summary>
    public List<ObjectHandle> SelfOf(ObjectHandle handle) => GetCharacterProxy(handle)?.Self ?? CharacterProxy.Nobody;

    /// <summary>There is one for each handle.</summary>
    public CharacterProxy CreateCharacterProxy(ObjectHandle handle, CharacterAttribute attribute, string characterId)
    {
        if (GetCharacterProxy(handle) is { } there)
            return there;
        var proxy = new CharacterProxy(handle, attribute, characterId);
        characterProxyList.Add(handle.Id, proxy);
        return proxy;
    }

    /// <summary>A model or bullet; null once it is gone.</summary>
    public BaseObject? GetObject(ObjectHandle handle, ObjectType objectType) =>
        objectType == ObjectType.Character && models.TryGetValue(handle.Id, out var model) && model.Exists() ? model : null;

    /// <summary>Gives a character its body.</summary>
    public void CreateModel(ObjectHandle handle, SceneObject figure, string name)
    {
        if (ResourceManager.Instance.LoadInAppAsset(ResourceConst.DTCharacterBasePrefabPath) is not SceneObject template)
            return;
        var made = template.Copy(Scenes.FindObject(GameConst.CharacterRootName));
        made.Name = name;
        figure.Copy(made).Name = name;
        var model = made.Get<CharacterObject>()!;
        model.BoneTable.Setup(made.Find(name)!, "NULL");
        model.OwnMaterials();
        model.SetBoundsUpdateEnable(true);
        SpareBodies.MakeRoom(made);
        AddModel(handle, model);
    }

    /// <summary>The one before goes.</summary>
    public void AddModel(ObjectHandle handle, CharacterObject model)
    {
        model.Handle = handle;
        if (models.Remove(handle.Id, out var before) && before.Exists())
            before.Object.Destroy();
        models.Add(handle.Id, model);
    }

    public void DisposeCharacter(ObjectHandle handle)
    {
        GetCharacterProxy(handle)?.Dispose();
        characterProxyList.Remove(handle.Id);
        if (models.Remove(handle.Id, out var model) && model.Exists())
            model.Object.Destroy();
    }

    /// <summary>The battle is over.</summary>
    public void Clean()
    {
        foreach (int id in characterProxyList.keyList.ToArray())
            DisposeCharacter(new ObjectHandle { Id = id });
        ClearSpares();
        resources.Clean();
        retireList.Clear();
        FinishTargetHandle = default;
        pauseTime = 0;
        pauseEndCollback = null;
        unseen = null;
        bystanders.Clear();
        OtherVisibledHandle = default;
    }

    // Who falls: the battle waits until he has left the stage

    public bool IsRetireWait => retireList.Count > 0;

    /// <summary>While time stands still nobody falls to the end.</summary>
    public void AddRetire(ObjectHandle handle)
    {
        if (Battle is { timeStopManager: var stop } && stop.TimeStopRunning && !stop.IsTimeStopCharacter(handle))
            stop.AddRetire(handle);
        else
            AddRetireDirect(handle);
    }

    public void AddRetireDirect(ObjectHandle handle) => retireList.Add(handle);
    public void ClearRetireList() => retireList.Clear();

    // Who means whom

    public Vector3 GetAreaPosition(string areaPositionName) => PivotPosition + AreaPositionPatternTable.GetPositionData(areaPositionName);

    /// <summary>One of the area's numbered places, seen from this team's side.</summary>
    public Vector3 GetTeamAreaPosition(int targetAreaNo, TeamType teamType) =>
        GetAreaPosition(AreaPositions.NameOf(targetAreaNo, teamType));

    /// <summary>Whom a skill is for: those of its main half, unless that only prepares the other.</summary>
    List<ObjectHandle> GetTargetList(CharacterProxy user, List<SkillResultInfo> results)
    {
        int category = results.Exists(static result => result.category == 0 && (result.damageStatus & DTDamageStatus.Affect) != 0) ? 1 : 0;
        var targets = user.NeedTargetList();
        foreach (var result in results)
            if (result.category == category && result.targetHandle.Valid)
                targets.Add(result.targetHandle);
        if (targets.Contains(user.Handle))
            return user.Self;
        if (targets.Count == 0)
        {
            targets.AddRange(Front(TeamType.Player));
            targets.AddRange(Front(TeamType.Enemy));
        }
        return targets;
    }

    /// <summary>The middle of those who are there.</summary>
    public Vector3? GetTargetPosition(List<ObjectHandle> targets)
    {
        var (sum, count) = (Vector3.Zero, 0);
        foreach (var target in targets)
            if (GetObject(target, ObjectType.Character) is { } model)
            {
                sum += model.Position;
                count++;
            }
        return count > 0 ? sum / count : null;
    }

    /// <summary>Adds where each of them stands, and how high he reaches: some fly.</summary>
    public void Measure(List<ObjectHandle> handles, List<Vector4> sizes)
    {
        const float AboveHead = 0.2f;
        foreach (var handle in handles)
            if (GetCharacterProxy(handle) is { } proxy && GetObject(handle, ObjectType.Character) is { } model)
                sizes.Add(new(model.Position, MathF.Max(proxy.Height, HeadOf(model) + AboveHead)));

        static float HeadOf(BaseObject model) =>
            (model as CharacterObject)?.BoneTable.GetBoneTransform(CharacterBoneList.Bone.HEAD)?.Position.Y - model.Position.Y ?? 0;
    }

    /// <summary>Adds what they lift over their heads.</summary>
    public void MeasureWeapons(List<ObjectHandle> handles, List<Vector4> sizes)
    {
        foreach (var handle in handles)
            if (GetCharacterProxy(handle) is { } proxy && GetObject(handle, ObjectType.Character) is { } model
                && model.Get<WeaponTrails>()?.Top is { } top && top.Y - model.Position.Y is var height && height > proxy.Height)
                sizes.Add(new(top with { Y = model.Position.Y }, height));
    }

    /// <summary>All of them belong to this team.</summary>
    public static bool AreAll(TeamType team, ReadOnlySpan<ObjectHandle> handles)
    {
        foreach (var handle in handles)
            if (Battle?.teamManager.GetTeamType(handle) != team)
                return false;
        return true;
    }

    /// <summary>Whom an action means, until somebody asks again. Nobody for a character without a proxy.</summary>
    public ReadOnlySpan<ObjectHandle> GetActionTargetList(ObjectHandle handle, DTActionTargetType targetType)
    {
        meant.Clear();
        if (GetCharacterProxy(handle) is not { } proxy || Battle?.teamManager is not { } teams)
            return default;
        var own = teams.GetTeamType(handle);
        var other = own == TeamType.Player ? TeamType.Enemy : TeamType.Player;
        switch (targetType)
        {
            case DTActionTargetType.TARGET: meant.AddRange(proxy.CurrentSkillTargetList); break;
            case DTActionTargetType.ENEMY_ALL: Add(other); break;
            case DTActionTargetType.TEAM_ALL: Add(own); break;
            case DTActionTargetType.TEAM_MINE: meant.Add(handle); break;
            case DTActionTargetType.TEAM_OTHER_ALL:
                Add(own);
                meant.Remove(handle);
                break;
            case DTActionTargetType.ALL:
                Add(TeamType.Player);
                Add(TeamType.Enemy);
                break;
        }
        return CollectionsMarshal.AsSpan(meant);

        void Add(TeamType team)
        {
            foreach (var member in Members(team))
                meant.Add(member.handle);
        }
    }

    /// <summary>Those of a team who stand in front and haven't left, until somebody asks again.</summary>
    public ReadOnlySpan<ObjectHandle> Front(TeamType team)
    {
        var front = team == TeamType.Player ? players : enemies;
        front.Clear();
        foreach (var member in Members(team))
            if (member.IsFront && GetCharacterProxy(member.handle) is { Retired: false })
                front.Add(member.handle);
        return CollectionsMarshal.AsSpan(front);
    }

    const int MostInATeam = 8;

    readonly List<ObjectHandle> players = new(MostInATeam), enemies = new(MostInATeam), meant = new(MostInATeam * 2);

    static TeamMembers Members(TeamType team) => Battle?.teamManager.Members(team) ?? default;

    /// <summary>No enemy but this one is in the middle of something.</summary>
    public bool IsAllActionIdle(ObjectHandle handle)
    {
        foreach (var enemy in Front(TeamType.Enemy))
            if (enemy != handle && GetCharacterProxy(enemy) is { IsActing: true })
                return false;
        return true;
    }

    public bool IsEnemyAllDead
    {
        get
        {
            foreach (var member in Members(TeamType.Enemy))
                if (GetCharacterProxy(member.handle) is not { Retired: true })
                    return false;
            return true;
        }
    }

    /// <summary>The number of a skill's action set, -1 for any other: "SKILL_07" is 7.</summary>
    public static int GetSkillManageId(string actionSetId)
    {
        const string Prefix = GameConst.BattleSkillActionNamePrefix;
        bool isSkill = actionSetId.Length == Prefix.Length + 2 && actionSetId.StartsWith(Prefix, StringComparison.Ordinal);
        return isSkill && int.TryParse(actionSetId.AsSpan(Prefix.Length), out int id) ? id : GameConst.InvalidSkillId;
    }
}
