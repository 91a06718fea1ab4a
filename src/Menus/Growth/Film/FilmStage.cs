using System.Collections;
using System.Numerics;
using GwSystem.GwGraphics;
using static GwSystem.GwGraphics.EffectManager;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// A stage of its own, far from everything else in the world, for the great moments of a statue. It is filmed into a picture, which the
/// film's screen lays over whatever is there.
/// </summary>
public partial class FilmStage : Component
{
    const LoadStatueResourceType Purpose = LoadStatueResourceType.Talk;

    sealed record Actor(BaseStatueInfo Statue, SceneObject Place, StatueObject? Figure, StatueObject? Pedestal);

    [Authored] Camera camera;
    [Authored] SceneObject movieViewPosition;

    /// <summary>Warm, before the statue: as strong as the shot wants it.</summary>
    [Authored] Light glow;

    readonly List<Actor> cast = [];
    readonly List<int> loaded = [];
    RenderTarget? picture;
    FilmShot shot = new();
    double began;
    float shake, light;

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

    /// <summary>Brings them onto the stage, unseen, in the place of those who were there.</summary>
    public IEnumerator SetUp(params BaseStatueInfo[] statues)
    {
        Clear();
        foreach (var statue in statues)
        {
            loaded.Add(statue.personalSituationId);
            yield return StatueObjectManager.Instance.LoadStatue(statue.personalSituationId, Purpose);
            yield return StatueObjectManager.Instance.LoadPedestal(statue);
            var place = new SceneObject(statue.statueId, movieViewPosition);
            cast.Add(new(statue, place, StatueObjectManager.Instance.CreateObjectInstance(statue, Purpose, place),
                StatueObjectManager.Instance.CreatePedestal(statue, place)));
            SetVisible(statue, figure: false, pedestal: false);
        }
    }

    void Clear()
    {
        foreach (var (_, place, figure, pedestal) in cast)
        {
            foreach (var item in (ReadOnlySpan<StatueObject?>)[figure, pedestal])
                if (item is not null)
                    StatueObjectManager.Instance.DisposeObjectInstance(item.Handle);
            place.Destroy();
        }
        cast.Clear();
        loaded.ForEach(static id => StatueObjectManager.Instance.UnLoadStatue(id, Purpose));
        loaded.Clear();
    }

    public void SetVisible(BaseStatueInfo statue, bool figure, bool pedestal)
    {
        if (cast.Find(actor => actor.Statue == statue) is not { } actor)
            return;
        actor.Figure?.Object.Active = figure;
        actor.Pedestal?.Object.Active = pedestal;
    }

    /// <summary>It moves, as it does when it is touched at home.</summary>
    public void Greet(BaseStatueInfo statue) => cast.Find(actor => actor.Statue == statue)?.Figure?.PlayClip("TOUCHED");

    /// <summary>Begins a shot with all that belongs to it.</summary>
    public void Begin(FilmShot next)
    {
        (shot, began, shake) = (next, Clock.Time, next.shake);
        if (next.sound != SoundCueSheet.sysresi.NOTUSE)
            GameSoundUtil.PlayResidentSE(next.sound);
        foreach (string effect in next.effects.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            EffectManager.Instance.Play(effect, movieViewPosition.Position, autoDispose: AutoDisposeType.OnlyDispose);
    }

    /// <summary>Plays a shot to its end, or until the player has seen enough.</summary>
    public IEnumerator Play(FilmShot next, Func<bool>? isEnough = null)
    {
        Begin(next);
        yield return Wait.Until(() => Clock.Time - began >= next.seconds || isEnough?.Invoke() == true, $"the shot {next.name}");
    }

    protected override void OnFrame()
    {
        float share = Math.Clamp((float)(Clock.Time - began) / shot.seconds, 0, 1), eased = share * share * (3 - 2 * share);
        shake *= MathF.Pow(0.03f, Clock.Delta);
        light += (shot.light - light) * Math.Min(1, Clock.Delta * 5);
        glow.Strength = light * (1 + 0.06f * MathF.Sin((float)Clock.Time * 7));
        var at = movieViewPosition.Position;
        var eye = Vector3.Lerp(shot.from, shot.to, eased)
            + new Vector3(MathF.Sin((float)Clock.Time * 71), MathF.Sin((float)Clock.Time * 83), 0) * (0.02f * shake);
        var way = Vector3.Lerp(shot.look, shot.lookTo, eased) - eye;
        camera.Object.Position = at + eye;
        camera.Object.LocalAngles = new(-float.RadiansToDegrees(MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length())),
            float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0);
        camera.Fov = float.Lerp(shot.fov, shot.fovTo, eased);
    }
}

/// <summary>From where to where the camera goes, and what happens when it begins. Places are seen from the statue's feet.</summary>
[Authored]
public partial class FilmShot
{
    public string name = "";
    public float seconds = 2;
    public Vector3 from = new(0, 1.2f, -4), to = new(0, 1.2f, -4), look = new(0, 1, 0), lookTo = new(0, 1, 0);
    public float fov = 30, fovTo = 30, shake = 0, light = 1;

    /// <summary>Their names, at the statue's feet.</summary>
    public string effects = "";

    public SoundCueSheet.sysresi sound = SoundCueSheet.sysresi.NOTUSE;
}
