namespace Qov.Engine;

public enum MovieStatus { Stop, Playing, PlayEnd, Error }

/// <summary>
/// Plays the film of a <see cref="MovieSurface"/>: pictures from a file, and sound from one beside it that ends in ".ogg".
/// The pictures follow the sound, since an ear notices a gap and an eye doesn't.
/// </summary>
public sealed class MoviePlayer
{
    sealed record Film(AviFile Pictures, Samples? Sound);

    string file = "";
    Job<Film>? opening;
    Film? film;
    MovieDecoder? decoder;
    int voice;

    public MovieStatus Status { get; private set; }

    public float Volume { get; set; } = 1;

    /// <summary>Seconds since its start.</summary>
    public double Time { get; private set; }

    /// <summary>What is to be seen; nothing before the first picture.</summary>
    public Texture? Texture { get; private set; }

    /// <param name="name">A file that comes with the application, or a whole path.</param>
    public void SetFile(string name) => file = Path.Combine(Folders.Application, name);

    public void Play()
    {
        Stop();
        if (!File.Exists(file))
        {
            Log.Missing("movie", Path.GetFileName(file));
            Status = MovieStatus.Error;
            return;
        }
        string path = file;
        opening = Job.Run($"movie {path}", () => new Film(AviFile.Open(path),
            File.Exists(path + ".ogg") ? Samples.FromOgg(File.ReadAllBytes(path + ".ogg")) : null));
        Status = MovieStatus.Playing;
    }

    public void Stop()
    {
        Sounds.Mixer.Stop(voice, 0.6);
        decoder?.Dispose();
        film?.Pictures.Dispose();
        opening = null;
        film = null;
        decoder = null;
        voice = 0;
        Texture = null;
        Time = 0;
        Status = MovieStatus.Stop;
    }

    /// <summary>Once a frame.</summary>
    internal void Advance()
    {
        if (Status != MovieStatus.Playing || opening is not { IsDone: true })
            return;
        if (film is null && !Begin())
            return;
        Time = voice != 0 && Sounds.Mixer.IsAlive(voice) ? Math.Max(Time, Sounds.Mixer.TimeOf(voice)) : Time + Clock.RealDelta;
        Sounds.Mixer.Set(voice, Volume, Volume, 1, false);
        int due = (int)(Time * film!.Pictures.FramesPerSecond);
        if (due >= film.Pictures.Count)
            Status = MovieStatus.PlayEnd;
        else if (decoder is not null)
        {
            var next = Texture ?? Texture.FromPixels(film.Pictures.Width, film.Pictures.Height,
                new byte[film.Pictures.Width * film.Pictures.Height * 4], "movie");
            if (decoder.Show(due, next))
                Texture = next;
            if (decoder.Error is { } error)
                Fail(error);
        }
    }

    bool Begin()
    {
        film = opening!.Result;
        if (film is null)
        {
            Fail(opening.Error!);
            return false;
        }
        if (Device.Window is not null) // else nobody looks
            decoder = new MovieDecoder(film.Pictures);
        if (film.Sound is not null)
        {
            Sounds.Prepare(film.Sound);
            voice = Sounds.Mixer.Start(new VoiceOrder { Samples = film.Sound, Left = Volume, Right = Volume, Pitch = 1 });
        }
        return true;
    }

    void Fail(Exception error)
    {
        Log.Error($"movie {file}", error);
        Status = MovieStatus.Error;
    }
}
