/*
 * Turns the text of a film into entries in Files: a picture file and, where a score is named, a
 * sound file with ".ogg" added to its name. Read parses the text and gathers the SVG drawings, Add
 * pairs a key with a function that makes the bytes, and ReadMusic does the same for the score.
 * Mistakes in the film or its music go to the shared problems.
 */
namespace Qov.Content;

/// <summary>Makes the films that come with the application: pictures in one file, sound in one beside it.</summary>
sealed class MovieBuild
{
    readonly string folder, palette;
    readonly Problems problems;

    /// <param name="folder">The content folder.</param>
    public MovieBuild(string folder, string palette, Problems problems) =>
        (this.folder, this.palette, this.problems) = (folder, palette, problems);

    /// <summary>Files for the application's folder.</summary>
    public List<ContentFile> Files { get; } = [];

    public void Read(string file, string text, Known known)
    {
        if (Movie.Read(file, text, problems) is not { } movie)
            return;
        var pictures = new Dictionary<string, string>();
        foreach (var layer in movie.Layers)
            if (!layer.IsWords)
            {
                known.Require("sprite", layer.Name, layer.Place, "asset", problems);
                string path = Path.Combine(folder, "pictures", layer.Name + ".svg");
                if (File.Exists(path))
                    pictures[layer.Name] = File.ReadAllText(path);
            }
        string font = Path.Combine(folder, "fonts/Cinzel-Medium.ttf");
        // The key changes with the renderer's version, the film's text, the palette or one of the
        // drawings.
        Add(movie.File, Piece.KeyOf(["movie", $"{MovieRenderer.Version}", text, palette, .. pictures.Values]), () =>
        {
            // The renderer asks for a width in pixels, PictureMaker for pixels per unit: 960
            // pixels for a drawing 1280 units wide give 0.75.
            using var renderer = new MovieRenderer(movie, (name, width) =>
                PictureMaker.Draw(pictures[name], palette, units => width / units), font);
            return renderer.Render();
        });
        if (movie.Music.Length > 0)
            ReadMusic(movie);
    }

    void Add(string file, string key, Func<byte[]> make) =>
        Files.Add(new ContentFile(file, true, key, [key], (cache, _) => cache.Get(key, make)) { IsFilm = true });

    void ReadMusic(Movie movie)
    {
        string path = Path.Combine(folder, "movies", movie.Music);
        try
        {
            var score = Score.Read(path, Instrument.ReadAll(Path.Combine(folder, "sounds/instruments.txt")));
            // The seconds belong to the key because Fitted cuts the sound to them, so the same
            // score gives other bytes in a longer film.
            string key = Piece.KeyOf("movie music", $"{movie.Seconds}", File.ReadAllText(path),
                string.Concat(score.Voices.Select(voice => voice.Instrument.Text)));
            Add(movie.File + ".ogg", key, () => OggFile.Write(Fitted(MusicRenderer.Render(score).Sound, movie.Seconds), mono: false));
        }
        catch (SoundTextException slip)
        {
            problems.Add(slip.Place with { File = $"{Path.GetFileName(folder)}/movies/{movie.Music}" }, "sound", slip.Message);
        }
        catch (FileNotFoundException)
        {
            problems.Add(movie.Place, "asset", $"there is no {movie.Music} beside it");
        }
    }

    /// <summary>As long as the film, the last second fading away.</summary>
    static StereoSound Fitted(StereoSound sound, double seconds)
    {
        var fitted = new StereoSound((int)(seconds * StereoSound.Rate));
        for (int i = 0; i < Math.Min(fitted.Frames, sound.Frames); i++)
        {
            // Counted from the film's end, not the sound's: half a second before it the level is
            // 0.5, and up to the last second it is held at 1.
            float level = Math.Min(1, (fitted.Frames - i) / (float)StereoSound.Rate);
            fitted.Left[i] = sound.Left[i] * level;
            fitted.Right[i] = sound.Right[i] * level;
        }
        return fitted;
    }
}
