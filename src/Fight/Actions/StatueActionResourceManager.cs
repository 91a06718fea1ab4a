using GwSystem.GwIO;
using static Qov.StatueActionResourceUtil;

namespace Qov;

/// <summary>
/// Finds the action sets and clips of a character by their names: its own, or else those that all share. Both battles have sets under the
/// same names; the load mode says whose are meant.
/// </summary>
public class StatueActionResourceManager : BaseSingleton<StatueActionResourceManager>
{
    /// <summary>Clips that all paired figures share stand so much behind those of the others.</summary>
    const int WexelOffset = 1000;

    /// <summary>The group of clips that fit every build.</summary>
    const int Everybody = (int)CommonAnimationType.CB_TYPE_NONE;

    readonly Shelf<MachineTemplate> actionSets = new(), actionSetsForDTBattle = new();
    readonly Shelf<Clip> clips = new();
    BattleType battleType;

    public void SetResourceLoadMode(BattleType battleType) => this.battleType = battleType;

    Shelf<MachineTemplate>? GetActionSetDataManage(BattleType battleType) => battleType switch
    {
        BattleType.Battle => actionSets,
        BattleType.DTBattle => actionSetsForDTBattle,
        _ => null,
    };

    public void Clear()
    {
        actionSets.Clear();
        actionSetsForDTBattle.Clear();
        clips.Clear();
        battleType = BattleType.Battle;
    }

    public void RegistCommonActionSetData(string label, BattleType battleType)
    {
        foreach (var (_, set) in AssetsOf<ActionSetSet>(label))
            RegistCommonActionSetData(set, battleType);
    }

    public void RegistCommonActionSetData(ActionSetSet set, BattleType battleType)
    {
        foreach (var template in set.actionSetList)
            GetActionSetDataManage(battleType)?.AddCommon(0, KeyOf(template), template);
    }

    public void RegistCommonAnimationClip(string label)
    {
        foreach (var (path, clip) in AssetsOf<Clip>(label))
            RegistCommonAnimationClip(path, clip);
    }

    /// <param name="path">Its folders say for whom the clip is.</param>
    public void RegistCommonAnimationClip(string path, Clip clip)
    {
        int group = GroupOf(path);
        clips.AddCommon(group, group == Everybody ? ClipOf(path) : HashString.Hash(GetAnimationNameFromAnimationClipFileName(clip.Name)),
            clip);
    }

    public void RegistStatueActionSetData(string label)
    {
        foreach (var (path, set) in AssetsOf<ActionSetSet>(label))
            RegistStatueActionSetData(label, path, set);
    }

    /// <param name="label">The archive, whose name says for which battle it is.</param>
    /// <param name="path">Its file is named after the model.</param>
    public void RegistStatueActionSetData(string label, string path, ActionSetSet set)
    {
        var shelf = label.StartsWith("dt_", StringComparison.Ordinal) ? actionSetsForDTBattle : actionSets;
        foreach (var template in set.actionSetList)
            shelf.Add(label, FileOf(path), KeyOf(template), template);
    }

    public void RegistStatueAnimationClip(string label)
    {
        foreach (var (path, set) in AssetsOf<AnimationClipSet>(label))
            RegistStatueAnimationClip(label, path, set);
        foreach (var (path, clip) in AssetsOf<Clip>(label))
            RegistStatueAnimationClip(label, path, clip);
    }

    /// <summary>What a person does outside battles lies in a folder of his number: it is the same in all his costumes.</summary>
    public void RegistStatueAnimationClip(string label, string path, Clip clip) =>
        clips.Add(label, FileOf(Path.GetDirectoryName(path)!), ClipOf(path), clip);

    public void RegistStatueAnimationClip(string label, string path, AnimationClipSet set)
    {
        foreach (var clip in set.animationClipList)
            clips.Add(label, FileOf(path), HashString.Hash(GetAnimationNameFromAnimationClipFileName(clip.Name)), clip);
    }

    public void UnRegistStatueActionSetData(string label)
    {
        actionSets.Remove(label);
        actionSetsForDTBattle.Remove(label);
    }

    public void UnRegistStatueAnimationData(string label) => clips.Remove(label);

    public MachineTemplate? SearchGetActionSetData(string modelId, HashString actionSetId) =>
        GetActionSetDataManage(battleType) is not { } sets ? null
            : sets.FindOwn(modelId, actionSetId.hash) ?? sets.FindCommon(0, actionSetId.hash);

    /// <summary>All these figures can act at once, and nobody waits for a set or a clip.</summary>
    public void Prepare(IReadOnlyCollection<(string ModelId, CommonAnimationType Build, FigureModel? Figure)> figures)
    {
        const int Again = 6; // who is struck anew begins a set before it has ended
        if (GetActionSetDataManage(battleType) is not { } sets)
            return;
        foreach (var template in sets.Common)
            template.Prepare(figures.Count + Again);
        foreach (var same in figures.GroupBy(static figure => figure.ModelId))
        {
            foreach (var template in sets.OwnOf(same.Key))
                template.Prepare(same.Count());
            foreach (var clip in GetClips(same.Key, same.First().Build))
                same.First().Figure?.Prepare(clip);
        }
    }

    /// <summary>What a model does in its own sets, with the names of these.</summary>
    public IEnumerable<(HashString set, T action)> GetOwnActions<T>(string modelId) where T : StateAction =>
        from template in GetActionSetDataManage(battleType)?.OwnOf(modelId) ?? []
        from state in template.States
        from action in state.Actions.OfType<T>()
        select (new HashString { hash = KeyOf(template) }, action);

    /// <summary>All sets that a model has, its own and the common ones, for those who try them.</summary>
    public string[] GetActionSetNames(string modelId) =>
        [.. (GetActionSetDataManage(battleType)?.Of(modelId) ?? [])
            .Select(static template => GetActionSetNameFromActionSetAssetFileName(template.Name)).Distinct().Order(StringComparer.Ordinal)];

    /// <summary>Its own, its person's, one of those for its build, or one that is for everybody.</summary>
    /// <param name="stand">For a paired figure.</param>
    public Clip? SearchGetAnimationData(string modelId, HashString animationId, CommonAnimationType commonAnimationType, bool stand)
    {
        int name = animationId.hash, build = (int)commonAnimationType + (stand ? WexelOffset : 0);
        if ((clips.FindOwn(modelId, name) ?? clips.FindOwn(PersonalIdOf(modelId), name)) is { } own)
            return own;
        return commonAnimationType == CommonAnimationType.CB_TYPE_NONE ? null
            : clips.FindCommon(build, name) ?? clips.FindCommon(Everybody, name)
                ?? clips.FindCommon((int)CommonAnimationType.CB_TYPE_MEDIUM + (stand ? WexelOffset : 0), name)
                ?? clips.FindCommon((int)CommonAnimationType.CB_TYPE_MEDIUM, name); // paired figures need none of their own
    }

    /// <summary>All that <see cref="SearchGetAnimationData"/> may find for such a figure.</summary>
    IEnumerable<Clip> GetClips(string modelId, CommonAnimationType commonAnimationType)
    {
        string person = GetPersonalIdFromCharacterId(modelId);
        return [.. clips.OwnOf(modelId), .. clips.OwnOf(person), .. clips.CommonOf((int)commonAnimationType), .. clips.CommonOf(Everybody)];
    }

    /// <summary>How somebody falls who comes apart by himself; null for those who fall in one piece.</summary>
    public Clip? FindBreakingFall(string modelId) =>
        SearchGetAnimationData(modelId, HashString.Create("DIE"), CommonAnimationType.CB_TYPE_MEDIUM, stand: false) is { } fall
            && Array.Exists(fall.Tracks, static track => track.Bone == Clip.Breaks) ? fall : null;

    /// <summary>Bullets keep their whole names.</summary>
    static int KeyOf(MachineTemplate template) => HashString.Hash(template.Name.StartsWith("bullet_", StringComparison.Ordinal)
        ? template.Name : GetActionSetNameFromActionSetAssetFileName(template.Name).ToUpperInvariant());

    static int FileOf(string path) => HashString.Hash(Path.GetFileNameWithoutExtension(path));

    /// <summary>Clips are asked for in capitals; archives keep their paths in small letters.</summary>
    static int ClipOf(string path) => HashString.Hash(Path.GetFileNameWithoutExtension(path).ToUpperInvariant());

    static int GroupOf(string path)
    {
        var type = Array.Find(folders, folder => path.Contains(folder.Folder)).Type;
        return (int)type + (path.Contains("/wexel/") ? WexelOffset : 0);
    }

    static readonly (string Folder, CommonAnimationType Type)[] folders =
    [
        ("/small/", CommonAnimationType.CB_TYPE_SMALL),
        ("/medium/", CommonAnimationType.CB_TYPE_MEDIUM),
        ("/large/", CommonAnimationType.CB_TYPE_LARGE),
        ("/female/", CommonAnimationType.CB_TYPE_FEMALE),
        ("", CommonAnimationType.CB_TYPE_NONE),
    ];

    static IEnumerable<(string path, T asset)> AssetsOf<T>(string label) where T : class
    {
        foreach (string path in ResourceManager.Instance.GetAllAssetNameInBundle(label))
            if (ResourceManager.Instance.GetResources(label, path) is T asset)
                yield return (path, asset);
    }

    /// <summary>Things by model and name, each with the archive that it came from; and those that all models share, in groups.</summary>
    sealed class Shelf<T> where T : class
    {
        readonly Dictionary<(int model, int name), (T item, string label)> own = [];
        readonly Dictionary<(int group, int name), T> common = [];

        public void Add(string label, int model, int name, T item) => own[(model, name)] = (item, label);
        public void AddCommon(int group, int name, T item) => common[(group, name)] = item;

        public T? FindOwn(ReadOnlySpan<char> modelId, int name) => own.GetValueOrDefault((HashString.Hash(modelId), name)).item;
        public T? FindCommon(int group, int name) => common.GetValueOrDefault((group, name));

        public IEnumerable<T> Common => common.Values;

        public IEnumerable<T> CommonOf(int group) => common.Where(pair => pair.Key.group == group).Select(static pair => pair.Value);

        public IEnumerable<T> OwnOf(string modelId)
        {
            int model = HashString.Hash(modelId);
            return own.Where(pair => pair.Key.model == model).Select(static pair => pair.Value.item);
        }

        public IEnumerable<T> Of(string modelId) => OwnOf(modelId).Concat(common.Values);

        public void Remove(string label)
        {
            foreach (var (key, (_, from)) in own)
                if (from == label)
                    own.Remove(key);
        }

        public void Clear()
        {
            own.Clear();
            common.Clear();
        }
    }
}
