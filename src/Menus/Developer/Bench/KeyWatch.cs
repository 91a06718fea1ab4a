/*
 * Turns the keys that the frame event manager reports into lines of text and, for hits, into boxes
 * in the scene. It listens from its construction until Dispose, and Add fills both lists. Update
 * has to run each frame, because the boxes are destroyed there once their time is over.
 */
using System.Numerics;
using GwSystem.GwObject;
using GwSystem.GwTool;

namespace Qov;

/// <summary>Shows what happens while a clip plays: the last keys as lines, and each blow's box where it hits.</summary>
sealed class KeyWatch : IDisposable
{
    const int Lines = 9;

    static readonly Mesh box = new MeshBuilder().Box(Vector3.One).Build("blow");
    static readonly Material glass = new(Shader.Plain, Blend.Light) { Color = new Color(0.2f, 0.05f, 0.02f), TwoSided = true };

    readonly List<string> lines = [];
    readonly List<(SceneObject shown, double end)> boxes = [];

    public KeyWatch() => FrameEventManager.Instance.KeyHappened += Add;

    /// <summary>Where a blow hits: good to know, and in the way of a fight.</summary>
    public bool ShowsBoxes { get; set; } = true;

    public string Text => string.Join('\n', lines);

    public void Dispose() => FrameEventManager.Instance?.KeyHappened -= Add;

    /// <summary>Call it each frame.</summary>
    public void Update()
    {
        // The objects are destroyed first and their entries dropped afterwards by the same test,
        // since a list can't be changed while it is enumerated.
        foreach (var (shown, end) in boxes)
            if (end < Clock.Time)
                shown.Destroy();
        boxes.RemoveAll(static box => box.end < Clock.Time);
    }

    void Add(FrameEventPlayer player, FrameEventKeyData key)
    {
        string what = key switch
        {
            FrameEventKeyATKHData hit => $"{hit.positionBone} {hit.reactionType}, {hit.damage}%",
            FrameEventKeyEFCTData effect => $"{effect.action} {effect.effectId}",
            FrameEventKeySUNDData sound => $"{sound.SoundPlayType} {sound.CueId}",
            _ => "",
        };
        // Only the middle of the type's name is shown: FrameEventKeyATKHData becomes ATKH. This
        // relies on key types being named with that beginning and end.
        lines.Add($"{key.beginSec:0.00}  {key.GetType().Name["FrameEventKey".Length..^"Data".Length]}  {what}");
        // One line comes at a time, so taking out the oldest one is enough to stay within the
        // limit.
        if (lines.Count > Lines)
            lines.RemoveAt(0);
        // A key from 0.50 to 0.75 keeps its box for 0.25 seconds; one without a length still gets
        // a fixed step.
        if (ShowsBoxes && key is FrameEventKeyATKHData blow && player.OwnerObject is { } owner)
            boxes.Add((Show(owner, blow), Clock.Time + MathF.Max(key.endSec - key.beginSec, Clock.FixedDelta)));
    }

    static SceneObject Show(BaseObject owner, FrameEventKeyATKHData blow)
    {
        // An owner without bones, or without this bone, is used itself. The offset turns with the
        // owner, not with the bone, and the box is placed once and does not follow.
        var bone = (owner as IBoneOwner)?.BoneTable.GetBoneTransform(blow.positionBone) ?? owner.Object;
        var shown = new SceneObject("blow")
        {
            Position = bone.Position + Vector3.Transform(blow.positionOffset, owner.Rotation),
            Rotation = owner.Rotation, LocalScale = blow.shapeScale
        };
        var renderer = shown.Add<MeshRenderer>();
        renderer.Mesh = box;
        renderer.Material = glass;
        return shown;
    }
}
