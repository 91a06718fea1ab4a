/*
 * Draws chosen figures into one PNG contact sheet, using the scene "MyPage" as the stage. Save
 * reads the content, picks and loads the models, opens a hidden window and gives each model a cell
 * of the sheet; for each, Show puts it in place of the one before and Draw photographs it. Every
 * photograph goes through Look, which moves the camera and steps the game, and then Take, which
 * renders and copies a cutting onto the sheet. Scene and camera are shared by all figures, so they
 * are handled strictly one after another.
 */
using System.Numerics;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>
/// Shows figures while they are made, in the light of home: as it shows them, close up, and as small as in battles. One alone is seen from
/// all sides.
/// </summary>
sealed class FigureSheet
{
    /// <summary>
    /// A cell is High + Low = 720 tall: the whole figure above, and below it the face and the small
    /// view side by side.
    /// </summary>
    const int Width = 1280, Height = 720, Wide = 320, High = 470, Low = 250, Columns = 6;

    /// <summary>Beside a face, one as small as this.</summary>
    const float Small = 2.7f;

    readonly SceneRenderer renderer;
    readonly SceneObject place;
    readonly Camera camera;
    readonly Vector3 eye, angles;
    SceneObject? statue;

    /// <summary>So many times as far away one stands from large ones.</summary>
    float far = 1;

    /// <summary>
    /// The scene must be open before its show point and camera can be found. The pedestal is copied
    /// once and stays, since Show destroys only the statue.
    /// </summary>
    FigureSheet(Window window, ContentSource source, ContentOptions options, FigureModel pedestal)
    {
        renderer = new SceneRenderer(window.Graphics);
        ScenePicture.Open(source.Scenes.First(static scene => scene.Name == "MyPage"), source, options);
        place = Scenes.FindObject("statueShowPoint")!;
        camera = Camera.Main!;
        // Look moves the camera, so its first place and angles are kept; each view is reckoned
        // from these and not from the last one.
        eye = camera.Object.Position;
        angles = camera.Object.LocalAngles;
        pedestal.ToTemplate().Copy(place);
    }

    /// <param name="names">Parts of their names, and perhaps the name of a clip.</param>
    public static int Save(ContentOptions options, List<string> names, string output)
    {
        var source = new ContentSource(options, new Problems());
        source.Read();
        foreach (var problem in source.Problems.All.Where(static problem => problem.Place.File.Contains("/figures/")))
            Console.WriteLine(problem);
        var clips = source.ReadClips().ConvertAll(static found => found.clip);
        var figures = source.Pieces.FindAll(static piece => piece.Kind == "figure");
        // A figure that several names match is taken once. With no match at all, the names to
        // choose from are printed and 1 is returned.
        var chosen = names.SelectMany(name => figures.Where(figure => figure.ShortName.Contains(name, StringComparison.OrdinalIgnoreCase)))
            .Distinct().ToList();
        if (chosen.Count == 0)
        {
            Console.WriteLine($"there are {string.Join(", ", figures.Select(static figure => figure.ShortName))}");
            return 1;
        }
        var cache = new BuildCache(options.Cache);
        // Load runs on several threads here, sharing one cache; AsOrdered keeps the models in the
        // order chosen.
        var models = chosen.AsParallel().AsOrdered().Select(Load).ToList();

        using var window = new Window("figures", Width, Height, hidden: true);
        var sheet = new FigureSheet(window, source, options, Load(figures.Find(static figure => figure.ShortName == "4_daiza_R")!));
        int wide = models.Count == 1 ? Wide * 4 : Wide, high = High + Low;
        // Seven models make 6 columns and (7 - 1) / 6 + 1 = 2 rows; six still fit in one.
        int columns = Math.Min(models.Count, Columns), rows = (models.Count - 1) / Columns + 1;
        using var surface = SKSurface.Create(new SKImageInfo(wide * columns, high * rows));
        for (int i = 0; i < models.Count; i++)
        {
            Console.WriteLine($"{models[i].Name}: {models[i].Surfaces.Sum(static part => part.Mesh.Triangles.Length / 3)} triangles, "
                + $"{models[i].Surfaces.Sum(static part => part.Mesh.Coarse!.Triangles.Length / 3)} from afar");
            // Translate adds to the matrix, so the last cell's shift has to go first.
            surface.Canvas.ResetMatrix();
            surface.Canvas.Translate(i % Columns * wide, i / Columns * high);
            // A clip must be named exactly, unlike a figure, and is then played by all of them.
            sheet.Show(models[i], clips.Find(clip => names.Contains(clip.Name)) ?? FigurePicture.StanceOf(models[i], clips));
            sheet.Draw(surface.Canvas, sides: models.Count == 1 ? 4 : 1);
        }
        using var shot = surface.Snapshot();
        using var data = shot.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, data.ToArray());
        return 0;

        FigureModel Load(Piece piece) => FigureFile.Read(cache.Get(piece.Key, piece.Make));
    }

    void Show(FigureModel model, Clip? stance)
    {
        statue?.Destroy();
        // Size 1.5 gives 1.8; up to 1.2 the distance stays as the scene has it.
        far = model.Size > 1.2f ? model.Size * 1.2f : 1;
        statue = model.ToTemplate().Copy(place);
        if (stance is not null)
            statue.Get<ClipPlayer>()!.Play(stance, 0);
    }

    void Draw(SKCanvas canvas, int sides)
    {
        for (int side = 0; side < sides; side++)
        {
            // The statue turns, from 180 degrees in quarter turns, while the camera keeps its
            // side.
            statue!.LocalAngles = new Vector3(0, 180 + side * 90, 0);
            var feet = place.Position;
            Look(feet + (eye - feet) * far, angles, 30);
            Take(canvas, feet + new Vector3(0, 0.98f * far, 0), new(Wide * side, 0, Wide, High), Picture.Height / 720);

            // Read anew for each side, because the head moves as the statue turns.
            var face = statue.FindDeep("HEAD")!.Position + new Vector3(0, 0.07f, 0);
            var way = Vector3.Normalize(face - eye);
            Look(face - way * 6, Space.AnglesOf(Space.Look(way)), 8);
            Take(canvas, face, new(Wide * side, High, Wide * 0.65f, Low));
            // This leaves out far, so large figures look larger here than others.
            Look(feet + (eye - feet) * Small, angles, 30);
            Take(canvas, feet + new Vector3(0, 0.9f, 0), new(Wide * (side + 0.65f), High, Wide * 0.35f, Low));
        }
    }

    void Look(Vector3 from, Vector3 turn, float angle)
    {
        camera.Object.Position = from;
        camera.Object.LocalAngles = turn;
        camera.Fov = angle;
        Game.Step();
        Game.Step();
    }

    /// <summary>What lies around a point of the world.</summary>
    void Take(SKCanvas canvas, Vector3 middle, Rect to, float shrink = 1)
    {
        using var picture = SKImage.FromEncodedData(renderer.TakePicture());
        // Scales from the view's units to the picture's pixels; below, the height is flipped
        // because the picture counts from its top.
        var at = camera.View.ToPicture(middle) * (picture.Height / camera.View.Size.Y);
        var size = to.Size * shrink;
        var from = SKRect.Create(at.X - size.X / 2, picture.Height - at.Y - size.Y / 2, size.X, size.Y);
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        canvas.DrawImage(picture, from, SKRect.Create(to.X, to.Y, to.Width, to.Height), smooth);
    }
}
