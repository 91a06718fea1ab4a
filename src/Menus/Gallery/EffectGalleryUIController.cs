/*
 * A test bench for effects: it gathers them from the loaded archives, lists them by name and plays
 * the chosen one on a simple stage. Play stops whatever runs and notes the indices of the new
 * effects in the list called playing, on which the buttons and OnFrame then work. OnFrame also
 * starts effects anew when their manager no longer knows them, moves them about, and counts
 * particles and frames.
 */
using System.Numerics;
using GwSystem.GwGraphics;

namespace Qov;

/// <summary>Plays every effect beside a statue, for those who make them: paused, on the move, fading out, stopped, in a crowd.</summary>
public partial class EffectGalleryUIController : Component
{
    /// <summary>
    /// One in the middle and eleven around it, which is why PlaceOf divides the circle by Crowd -
    /// 1.
    /// </summary>
    const int Crowd = 12;
    const float Chest = 1.1f;

    [Authored] BaseScrollRectController effectList;
    [Authored] BaseTextBox nameText, countText;
    [Authored] BaseImgButtonCallbackEvent againButton, pauseButton, moveButton, fadeButton, stopButton, crowdButton;
    [Authored] SceneObject stage;

    /// <summary>Those that play at the height of the chest.</summary>
    [Authored] List<string> raised = [];

    /// <summary>
    /// What EffectManager gave for each running effect. The position in this list is also the
    /// number that PlaceOf gets while they move.
    /// </summary>
    readonly List<int> playing = [];
    List<string> names = [];
    string chosen = "";
    bool isPaused, moves;
    double countedAt;
    int frames;

    protected override void OnFirstFrame()
    {
        Build();
        foreach (var source in Scenes.Sources.Now)
            if (source is Archive archive)
                foreach (string asset in archive.Names)
                    if (asset.Contains("/effect/") && archive.Load(asset) is SceneObject template)
                        Add(System.IO.Path.GetFileNameWithoutExtension(asset), template);
        // Sorted by plain character codes, so the order depends neither on the archives nor on the
        // language.
        names = [.. names.Order(StringComparer.Ordinal)];
        effectList.loadThumnail = (cell, index) =>
        {
            cell.Name = names[index];
            cell.GetBelow<BaseTextBox>()?.SetText(names[index]);
        };
        effectList.onClickThumnail = (_, index) => Play(names[index]);
        effectList.Init(names.Count);

        againButton.SetOnClickEvent(() => Play(chosen));
        pauseButton.SetOnClickEvent(() =>
        {
            isPaused = !isPaused;
            Each(index => EffectManager.Instance.Pause(index, isPaused));
        });
        moveButton.SetOnClickEvent(() => moves = !moves);
        fadeButton.SetOnClickEvent(() =>
        {
            // What is already in the air may fade: emitting ends, and the manager is told to
            // dispose of the effects by itself. They are then dropped from the list, so that the
            // next Stop or Play doesn't cut them short.
            Each(index => EffectManager.Instance.StopEmit(index));
            Each(index => EffectManager.Instance.SetAutoDispose(index));
            playing.Clear();
        });
        stopButton.SetOnClickEvent(Stop);
        crowdButton.SetOnClickEvent(() => Play(chosen, Crowd));
        if (names.Count > 0)
            Play(names.Contains("wake_unity") ? "wake_unity" : names[0]);
    }

    void Add(string name, SceneObject template)
    {
        names.Add(name);
        // A pool that is there already is kept. If two archives hold the same name, it is listed
        // twice but both rows play from the first pool.
        if (!EffectManager.Instance.HasEffect(name))
            EffectManager.Instance.CreateEffectPool(name, template, 0, EffectManager.NotEnoughMode.Increase);
    }

    protected override void OnDestroyed() => Stop();

    void Stop()
    {
        Each(index => EffectManager.Instance.Stop(index));
        playing.Clear();
    }

    void Play(string name, int count = 1)
    {
        // Must come before the new ones are added, as it empties the list. The pause is lifted
        // below because new effects start running.
        Stop();
        chosen = name;
        isPaused = false;
        nameText.SetText(name);
        for (int i = 0; i < count; i++)
            if (EffectManager.Instance.Play(name, PlaceOf(i), autoDispose: EffectManager.AutoDisposeType.Managed) is >= 0 and var index)
                playing.Add(index);
    }

    /// <summary>The first at the statue, the others on a ring around it.</summary>
    Vector3 PlaceOf(int i)
    {
        // The ring has a step of 360 / 11, about 33 degrees. On the move, two radians a second are
        // added, a full round in about 3.1 seconds; the first effect then circles at 0.9, inside
        // the ring of 1.9.
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / (Crowd - 1) + (moves ? (float)Clock.Time * 2 : 0));
        float first = moves ? 0.9f : 0, high = raised.Contains(chosen) ? Chest : 0;
        return new Vector3(sin, 0, cos) * (i > 0 ? 1.9f : first) + Vector3.UnitY * high;
    }

    /// <summary>
    /// The step must not add to the list or remove from it, since ForEach throws if the list
    /// changes meanwhile. That is why callers clear it afterwards.
    /// </summary>
    void Each(Action<int> step) => playing.ForEach(step);

    protected override void OnFrame()
    {
        // The count is read before Play empties the list, so a crowd comes back as a crowd.
        if (playing.Count > 0 && !EffectManager.Instance.IsManagedEffect(playing[0]))
            Play(chosen, playing.Count); // its file was saved: this is the new one
        // When moving is switched off, the effects stay where they are until the next Play.
        if (moves && !isPaused)
            for (int i = 0; i < playing.Count; i++)
                EffectManager.Instance.SetPosition(playing[i], PlaceOf(i));
        // The text is renewed every half second of real time: 30 frames in 0.5 seconds show as 60.
        // The particles are those of all scenes, not just of the chosen effect.
        frames++;
        double since = Clock.RealTime - countedAt;
        if (since < 0.5)
            return;
        int lights = Scenes.All.Prepend(Scene.Permanent).SelectMany(scene => scene.Roots)
            .SelectMany(root => root.GetAll<ParticleSystem>(withHidden: false)).Sum(system => system.Simulation.Count);
        countText.SetText(TextManager.Instance.GetStringFormat("Effects_Count", lights, (int)Math.Round(frames / since)));
        countedAt = Clock.RealTime;
        frames = 0;
    }

    /// <summary>A statue of simple shapes on a dais: something for the light to fall on.</summary>
    void Build()
    {
        var stone = Stone.Obsidian(Color.Clear);
        stone.Set("_RimColor", Color.Parse("#2A3350"));
        Show(new MeshBuilder().Lathe([new(0, -0.3f), new(2.3f, -0.3f), new(2.3f, -0.05f), new(2.24f, 0), new(0, 0)], 64).Build("dais"),
            stone, castsShadow: false);
        var figure = new MeshBuilder();
        // Each pair is a radius and a height, from the foot up to the neck.
        figure.At(0, 0, 0).Lathe([new(0, 0), new(0.34f, 0), new(0.3f, 0.1f), new(0.2f, 0.55f), new(0.15f, 0.95f), new(0.2f, 1.25f),
            new(0.21f, 1.38f), new(0.08f, 1.48f), new(0.06f, 1.55f), new(0, 1.55f)]);
        figure.At(0, 1.66f, 0).Ellipsoid(new(0.1f, 0.135f, 0.115f));
        foreach (int side in new[] { -1, 1 })
        {
            // The arms are measured from the head's origin at 1.66, hence the negative heights:
            // the shoulder at -0.32 is 1.34 above the dais.
            figure.Capsule(new(side * 0.2f, -0.32f, 0), new(side * 0.3f, -0.62f, 0.02f), 0.055f, 0.045f);
            figure.Capsule(new(side * 0.3f, -0.62f, 0.02f), new(side * 0.16f, -0.74f, -0.2f), 0.045f, 0.035f);
        }
        Show(figure.Build("figure"), Stone.Marble(Color.Parse("#FFB43A")), castsShadow: true);

        void Show(Mesh mesh, Material material, bool castsShadow)
        {
            var shown = new SceneObject(mesh.Name, stage).Add<MeshRenderer>();
            shown.Mesh = mesh;
            shown.Material = material;
            shown.CastsShadow = castsShadow;
        }
    }
}
