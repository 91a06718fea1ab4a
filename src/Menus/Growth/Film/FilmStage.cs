using System.Collections;
using System.Numerics;
using GwSystem.GwGraphics;
using static GwSystem.GwGraphics.EffectManager;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// A room of its own, far from everything else in the world, for the great moments of a statue. It is filmed into a picture, which the
/// film's screen lays over whatever is there.
/// </summary>
[Order(900)]
public partial class FilmStage : Component
{
    const LoadStatueResourceType Purpose = LoadStatueResourceType.MyPage;

    /// <summary>How much brighter than it is painted the room is in full light.</summary>
    const float RoomLight = 1.2f;

    /// <summary>How high the head is of somebody for whom the shots are written; they grow with taller ones.</summary>
    const float UsualHead = 1.5f;

    static readonly Color warm = Color.Parse("#FFC27A");

    [Authored] Camera camera;
    [Authored] SceneObject movieViewPosition;
    [Authored] Scenery room;

    /// <summary>Before the statue: the light from inside it, later that of the morning.</summary>
    [Authored] Light glow;

    readonly List<FilmActor> cast = [];
    readonly List<int> loaded = [], effects = [];
    RenderTarget? picture;
    FilmShot shot = new();
    Moment before, now;
    double began, breath = double.MinValue;
    float shake, size = 1;

    /// <summary>What changes from shot to shot without a cut.</summary>
    readonly record struct Moment(float Room, float Light, float Bare, float Seams)
    {
        public static Moment Of(FilmShot shot) => new(shot.room, shot.light, shot.bare, shot.seams);

        public static Moment Lerp(Moment a, Moment b, float t) => new(float.Lerp(a.Room, b.Room, t), float.Lerp(a.Light, b.Light, t),
            float.Lerp(a.Bare, b.Bare, t), float.Lerp(a.Seams, b.Seams, t));
    }

    public Texture? Picture => picture?.Texture;

    protected override void OnCreate()
    {
        picture = new RenderTarget(1600, 900, depth: true, smooth: true, name: "film");
        camera.Target = picture;
    }

    protected override void OnDestroyed()
    {
        Clear();
        picture?.Dispose();
    }

    /// <summary>Brings them onto the stage, unseen, in the place of those who were there, and makes the room as the film begins.</summary>
    public IEnumerator SetUp(FilmShot first, params BaseStatueInfo[] statues)
    {
        Clear();
        shot = first;
        began = Clock.Time;
        before = now = Moment.Of(first);
        foreach (var statue in statues)
        {
            loaded.Add(statue.personalSituationId);
            yield return StatueObjectManager.Instance.LoadStatue(statue.personalSituationId, Purpose);
            yield return StatueObjectManager.Instance.LoadPedestal(statue);
            var place = new SceneObject(statue.statueId, movieViewPosition);
            cast.Add(new(statue, place, StatueObjectManager.Instance.CreateObjectInstance(statue, Purpose, place),
                StatueObjectManager.Instance.CreatePedestal(statue, place)));
            cast[^1].Figure?.Life?.Destroy(); // in a film nobody blinks in his sleep or looks after a hand
            SetVisible(statue, isThere: false);
        }
    }

    void Clear()
    {
        foreach (var actor in cast)
        {
            foreach (var item in (ReadOnlySpan<StatueObject?>)[actor.Figure, actor.Pedestal])
                if (item is not null)
                    StatueObjectManager.Instance.DisposeObjectInstance(item.Handle);
            actor.Place.Destroy();
        }
        cast.Clear();
        effects.ForEach(static index => EffectManager.Instance.Stop(index)); // what is still in the air belongs to who was there
        effects.Clear();
        loaded.ForEach(static id => StatueObjectManager.Instance.UnLoadStatue(id, Purpose));
        loaded.Clear();
    }

    public void SetVisible(BaseStatueInfo statue, bool isThere) => cast.Find(actor => actor.Statue == statue)?.Place.Active = isThere;

    /// <summary>It moves, as it does when it is touched at home.</summary>
    public void Greet(BaseStatueInfo statue) => cast.Find(actor => actor.Statue == statue)?.Figure?.PlayClip("TOUCHED");

    FilmActor? Shown => cast.Find(static actor => actor.Place.Active);

    StatueType Type => Shown?.Statue.statueType ?? StatueType.None;

    /// <summary>Begins a shot with all that belongs to it.</summary>
    public void Begin(FilmShot next)
    {
        before = now;
        shot = next;
        began = Clock.Time;
        shake = next.shake;
        size = Shown is { Head: > 0 } actor ? actor.Head / UsualHead : 1;
        if (next.breath)
            breath = Clock.Time;
        if (next.sound != SoundCueSheet.sysresi.NOTUSE)
            GameSoundUtil.PlayResidentSE(next.sound);
        foreach (string effect in next.effects.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            effects.Add(EffectManager.Instance.Play(effect.EndsWith('_') ? TypeLight.EffectOf(Type, effect[..^1]) : effect,
                movieViewPosition.Position, autoDispose: AutoDisposeType.ManagedDispose));
    }

    /// <summary>Plays a shot to its end, or until the player has seen enough.</summary>
    public IEnumerator Play(FilmShot next, Func<bool>? isEnough = null)
    {
        Begin(next);
        yield return Wait.Until(() => Clock.Time - began >= next.seconds || isEnough?.Invoke() == true, $"the shot {next.name}");
    }

    protected override void OnFrame()
    {
        float time = (float)(Clock.Time - began);
        now = Moment.Lerp(before, Moment.Of(shot), Eased(time / shot.settles));
        shake *= MathF.Pow(0.03f, Clock.Delta);
        float painted = now.Room * RoomLight;
        room.Get<MeshRenderer>()!.OwnMaterial.Color = new Color(painted, painted, painted);
        float day = 0.12f + 0.88f * now.Room;
        foreach (var actor in cast)
            actor.Show(now.Bare, now.Seams * (0.85f + 0.15f * MathF.Sin((float)Clock.Time * 9)), day, Clock.Time - breath);
        glow.Color = Color.Lerp(TypeLight.ColorOf(Type), warm, now.Bare / FilmActor.Bare);
        glow.Strength = now.Light * (1 + 0.06f * MathF.Sin((float)Clock.Time * 7)) / day;
        Aim(Eased(time / shot.seconds));
    }

    static float Eased(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }

    void Aim(float share)
    {
        var eye = Vector3.Lerp(shot.from, shot.to, share) * size
            + new Vector3(MathF.Sin((float)Clock.Time * 71), MathF.Sin((float)Clock.Time * 83), 0) * (0.02f * shake);
        var way = Vector3.Lerp(shot.look, shot.lookTo, share) * size - eye;
        camera.Object.Position = movieViewPosition.Position + eye;
        camera.Object.LocalAngles = new(-float.RadiansToDegrees(MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length())),
            float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0);
        camera.Fov = float.Lerp(shot.fov, shot.fovTo, share);
    }
}
