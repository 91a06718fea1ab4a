/*
 * Builds a stage of cells in a hidden window, one cell for each moment, and saves it all as a
 * single picture. Save places a fresh copy of the effect in each cell, and Advance plays that copy
 * up to its moment in steps of a sixtieth of a second. The picture is taken once, after the last
 * cell is ready.
 */
using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Shows effects at several moments of their lives, side by side and as large as a camera of battles sees them: a pillar is as
/// high as a statue.
/// </summary>
static class EffectPicture
{
    const int Moments = 6;
    const float Height = 2.8f, Statue = 1.8f;

    /// <param name="effects">A row for each, up to three, and how high it plays; one alone fills the picture.</param>
    public static void Save(List<(Piece effect, float height)> effects, ContentSource source, ContentOptions options, string file)
    {
        // The window has to live until the picture is taken, since the renderer draws with its
        // graphics.
        using var window = new Window("picture", 1600, 900, hidden: true);
        Game.Start(stepped: true);
        Scenes.Sources.Add(new SourceAssets(source.Pieces, options));
        // Several effects get a row of six moments each; one alone spreads its six over two rows
        // of three.
        int columns = effects.Count > 1 ? Moments : Moments / 2, rows = effects.Count > 1 ? effects.Count : 2;
        // Width of a cell in the world: the height the camera sees, times the picture's
        // proportions, shared among the columns.
        float width = Height * rows * Picture.Width / Picture.Height / columns;
        var camera = new SceneObject("camera") { LocalPosition = new(0, 8, -40), LocalAngles = new(10, 0, 0) }.Add<Camera>();
        camera.FlatHeight = Height * rows;
        camera.Glow = 0.35f;
        new SceneObject("sun") { LocalAngles = new(40, -30, 0) }.Add<Light>().Strength = 0.6f;
        var pillar = new MeshBuilder().Lathe([new(0, 0), new(0.3f, 0), new(0.3f, 0.12f), new(0.2f, 0.2f), new(0.2f, Statue - 0.2f),
            new(0.3f, Statue - 0.1f), new(0.3f, Statue), new(0, Statue)]).Build("pillar");
        var stone = Stone.Marble(Color.Clear);
        var floor = new MeshBuilder().Box(new(width * 0.96f, 0.02f, width * 0.96f)).Build("floor");

        for (int i = 0; i < rows * columns; i++)
        {
            var (effect, height) = effects.Count > 1 ? effects[i / columns] : effects[0];
            // The share of its life, from (0.7 / 6)^1.4, about 5 %, to (5.7 / 6)^1.4, about 93 %.
            // With several effects it begins anew in each row.
            float moment = MathF.Pow(((effects.Count > 1 ? i % columns : i) + 0.7f) / Moments, 1.4f); // most happens early
            // In the middle of its column and 86 % down its row, which leaves the room above for
            // the effect.
            var cell = new SceneObject("cell")
            {
                LocalPosition = camera.ToWorld(new((i % columns + 0.5f) / columns * Picture.Width,
                (1 - (i / columns + 0.86f) / rows) * Picture.Height, 40))
            };
            // These effects stand without pillar and floor, at a fixed height in place of the
            // given one, and may be moved along.
            bool isTouch = effect.Archive == ResourceConst.InAppAssetBundleName;
            if (!isTouch)
            {
                var figure = new SceneObject("pillar", cell) { LocalPosition = new(0, 0, 0.5f) }.Add<MeshRenderer>();
                figure.Mesh = pillar;
                figure.Material = stone;
                var ground = new SceneObject("floor", cell) { LocalPosition = new(0, -0.02f, 0) }.Add<MeshRenderer>();
                ground.Mesh = floor;
                ground.Material = new Material(Shader.Plain) { Color = Color.Parse("#1A2133") };
            }
            var copy = new SceneFile(effect.Make()).BuildTemplate(effect.Name).Copy(cell);
            copy.LocalPosition = new(0, isTouch ? Height * 0.36f : height, 0);
            Advance(copy, moment, isTouch);
        }
        File.WriteAllBytes(file, new SceneRenderer(window.Graphics).TakePicture());
    }

    /// <param name="share">Of its whole life, or of three seconds if it has no end.</param>
    static void Advance(SceneObject effect, float share, bool isMoved)
    {
        var systems = effect.GetAll<ParticleSystem>();
        // The life lasts until the last particle of the slowest system is gone: a delay of 0.2, a
        // duration of 1 and a life of 0.8 make 2 seconds. Looping systems don't count.
        float life = systems.Where(system => !system.Style.Loops)
            .Select(system => system.Style.Delay + system.Style.Duration + system.Style.Life.Most).DefaultIfEmpty(3).Max();
        bool isTrail = isMoved && systems.Exists(system => system.Style.RateByWay > 0);
        var start = effect.LocalPosition;
        int steps = (int)(life * share * 60);
        for (int step = 0; step <= steps; step++)
        {
            // Leads the effect along a lying eight, one unit to either side and half a unit up and
            // down, before the systems advance.
            if (isTrail)
                effect.LocalPosition = start + new Vector3(MathF.Sin(step * 0.06f), MathF.Sin(step * 0.12f) * 0.5f, 0);
            // The list already holds the nested systems; with children they would advance more
            // than once in a step.
            foreach (var system in systems)
                system.Advance(1 / 60f, withChildren: false);
        }
    }
}
