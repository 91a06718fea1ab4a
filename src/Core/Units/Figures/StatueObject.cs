using GwSystem.GwIO;
using GwSystem.GwObject;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>A statue's figure, or a pedestal, as it stands in a scene.</summary>
public partial class StatueObject : VisibleObject
{
    /// <summary>What a statue does when nothing else is asked of it.</summary>
    public const string WaitClip = "WAIT";

    string[] clipArchives = [];
    ClipPlayer? clips;

    /// <summary>Whose voice it has.</summary>
    public StatueCueSheetKey VoiceKey { get; private set; }

    public Figure? Figure { get; private set; }

    /// <summary>What it does by itself; only statues that stand in menus and stories have that.</summary>
    public StatueLife? Life { get; private set; }

    /// <summary>What follows each clip that ends.</summary>
    public string RestClip { get; set; } = WaitClip;

    public CharacterBoneTransformTable BoneTable { get; } = new();

    internal void Setup(SceneObject model, LoadStatueResourceType type, StatueCueSheetKey voiceKey)
    {
        VoiceKey = voiceKey;
        Figure = model.Get<Figure>();
        clips = model.Get<ClipPlayer>();
        BoneTable.Setup(model, "NULL");
        clipArchives = GetStatueAnimationAssetBundleNameList(voiceKey.personalSituationId, type);
        clips?.Ended += _ => PlayClip(RestClip, 0.4f);
        PlayClip(WaitClip, 0);
        bool isAlive = type is LoadStatueResourceType.MyPage or LoadStatueResourceType.Home or LoadStatueResourceType.Talk;
        if (isAlive && voiceKey.personalSituationId > 0)
            Life = Object.Add<StatueLife>();
    }

    /// <summary>Its own clip of this name, or else the one that all share. False if there is none.</summary>
    public bool PlayClip(string name, float blend = 0.25f)
    {
        var resources = ResourceManager.Instance;
        object? found = resources.GetResources(clipArchives, $"{AnimationDirectoryPath}{VoiceKey.personalSituationId}/{name}.anim")
            ?? resources.GetResources(CommonAnimationBundleLabel, $"{AnimationDirectoryPath}{name}.anim");
        if (found is not Clip clip || clips is null)
            return false;
        clips.Play(clip, blend);
        return true;
    }
}
