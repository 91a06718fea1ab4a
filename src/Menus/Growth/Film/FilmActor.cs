using System.Numerics;

namespace Qov;

/// <summary>
/// A statue on the film's stage. Under its old grey surface it sleeps with bowed head and doesn't stir. What has fallen off it is bare, and
/// once that reaches its face it wakes.
/// </summary>
sealed class FilmActor(BaseStatueInfo statue, SceneObject place, StatueObject? figure, StatueObject? pedestal)
{
    /// <summary>Higher than anybody is.</summary>
    public const float Bare = 3;

    const float FaceFrom = 1.1f, FaceTo = 2.1f;

    readonly ClipPlayer? clips = figure?.Object.GetBelow<ClipPlayer>();

    public BaseStatueInfo Statue => statue;
    public StatueObject? Figure => figure;
    public StatueObject? Pedestal => pedestal;
    public SceneObject Place => place;

    /// <summary>How high its head is, as it was made.</summary>
    public float Head { get; } = (figure?.BoneTable.GetBoneTransform(CharacterBoneList.Bone.HEAD)?.Position.Y ?? 0) - place.Position.Y;

    /// <summary>Call it each frame, after the clips have moved.</summary>
    /// <param name="bare">Up to which height.</param>
    /// <param name="seams">How much light breaks through the old surface.</param>
    /// <param name="day">The light that falls on it.</param>
    /// <param name="breathing">Seconds since it has begun to breathe in.</param>
    public void Show(float bare, float seams, float day, double breathing)
    {
        var light = new Vector4(day, day, day, 1);
        foreach (var surface in figure?.Figure?.Surfaces ?? [])
        {
            var stone = surface.OwnMaterial;
            if (stone.GetColor("_GlowColor").A == 0) // what has no cracks of its own breaks open in the same light
                stone.Set("_GlowColor", TypeLight.ColorOf(statue.statueType) with { A = 0 });
            stone.Set("_LightColor", light);
            stone.Set("_Crust", new Vector4(bare < Bare ? 1 : 0, seams, place.Position.Y + bare, 0));
        }
        foreach (var surface in pedestal?.Figure?.Surfaces ?? [])
            surface.OwnMaterial.Set("_LightColor", light);
        if (figure is not { IsActive: true } || clips is null)
            return;
        float sleep = 1 - Math.Clamp((bare - FaceFrom) / (FaceTo - FaceFrom), 0, 1);
        sleep *= sleep * (3 - 2 * sleep);
        clips.Speed = 1 - sleep;
        float full = FirstBreath.Chest(breathing);
        foreach (var (bone, asleep, open) in FirstBreath.Bones)
            figure.BoneTable.GetBoneTransform(bone)?.LocalRotation *= Space.Rotation(new Vector3(asleep * sleep + open * full, 0, 0));
    }
}
