using System.Globalization;
using GwSystem.GwObject;
using Qov.Content;

namespace Qov.Desktop;

/// <summary>Films what some do in a battle: each of their moves, and each fall, is a sheet of twelve pictures.</summary>
/// <param name="wanted">How their models begin; and how the moves do, such as <see cref="Fall"/>, or all are.</param>
/// <param name="save">Takes a picture.</param>
sealed class Takes(string folder, string[] wanted, Action<string> save)
{
    const int PicturesOfEach = 12, TakesOfEach = 2;
    const double SecondsBetween = 0.1, Tail = 0.3, Longest = 12;

    /// <summary>Whole turns take longer than blows, and with a special skill they get two sheets.</summary>
    const double Long = 1.5, SecondsBetweenLater = 0.2, LongTurn = 4;

    public const string Fall = "FALL";
    const double FallSeconds = 3;

    /// <summary>A name may come late: a turn begins before one sees what it is.</summary>
    sealed class Take(double begin)
    {
        public required string Name { get; set; }
        public double End { get; set; } = begin + Longest;
        public double Begin => begin;
        public List<(double Second, string File)> Pictures { get; } = [];
    }

    readonly string[] whom = [.. wanted.Where(static word => char.IsDigit(word[0]))],
        moves = [.. wanted.Where(static word => !char.IsDigit(word[0]))];
    readonly Dictionary<object, Take> running = [];
    readonly Dictionary<string, int> taken = [];
    readonly HashSet<object> fallen = [];
    double now, next;

    /// <returns>Null unless somebody's moves are asked for.</returns>
    public static Takes? For(Options options, Action<string>? save) =>
        options is { Film: { } folder, Moves: { } whom } && save is not null ? new(folder, whom.Split(' '), save) : null;

    /// <summary>Where one fights by hand.</summary>
    public void Follow(ObjectHandle who, CharacterObject fighter)
    {
        string? move = fighter.GetCurrentActionSkillSlot(out var slot) ? $"{slot}" : null;
        Follow(who, $"{fighter.ModelId}", fighter.Status?.IsDead() == true ? Fall : move);
    }

    /// <summary>In each frame, for each who fights.</summary>
    /// <param name="model">Such as "5210_0_pupil".</param>
    /// <param name="move">Null while he only stands about; empty as long as nobody knows what it will be.</param>
    public void Follow(object who, string model, string? move)
    {
        if (!whom.Any(model.StartsWith))
            return;
        if (!IsWanted(move))
        {
            Finish(who);
            return;
        }
        if (move == Fall)
        {
            if (fallen.Add(who) && Begin(who, $"{model} {move}") is { } fall)
                fall.End = now + FallSeconds;
            return;
        }
        var take = running.GetValueOrDefault(who);
        if (move is null)
            take?.End = Math.Min(take.End, now + Tail);
        else
            take ??= Begin(who, $"{model} {move}");
        if (take is not null && !string.IsNullOrEmpty(move))
            take.Name = $"{model} {move}";
    }

    bool IsWanted(string? move) => moves is [] || move switch
    {
        null => true,
        "" => moves.Any(static wanted => wanted != Fall), // it may become one
        _ => moves.Any(move.StartsWith),
    };

    /// <returns>Null if there are enough of them.</returns>
    Take? Begin(object who, string name)
    {
        Finish(who);
        return taken.GetValueOrDefault(name) < TakesOfEach ? running[who] = new(now) { Name = name } : null;
    }

    /// <summary>In each frame, once all were followed.</summary>
    public void Turn(double second)
    {
        now = second;
        foreach (object who in running.Where(pair => now > pair.Value.End).Select(static pair => pair.Key).ToArray())
            Finish(who);
        if (running.Count == 0 || now < next)
            return;
        bool isLong = running.Values.All(take => now > take.Begin + Long);
        next = now + (isLong ? SecondsBetweenLater : SecondsBetween) - 0.001;
        string file = Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{now:0000.00}.png"));
        save(file);
        foreach (var take in running.Values)
            take.Pictures.Add((now, file));
    }

    void Finish(object who)
    {
        if (!running.Remove(who, out var take) || take.Pictures.Count == 0 || take.Name.EndsWith(' '))
            return;
        int number = taken[take.Name] = taken.GetValueOrDefault(take.Name) + 1;
        if (number > TakesOfEach)
            return;
        double length = take.Pictures[^1].Second - take.Pictures[0].Second;
        int count = length > LongTurn ? PicturesOfEach * 2 : PicturesOfEach;
        var chosen = Enumerable.Range(0, count).Select(i => take.Pictures[0].Second + i * length / (count - 1))
            .Select(second => take.Pictures.MinBy(picture => Math.Abs(picture.Second - second)).File).Distinct();
        foreach (var (part, files) in chosen.Chunk(PicturesOfEach).Index())
            ContactSheet.Join(files, Path.Combine(folder, $"{take.Name} {number}{(part == 0 ? "" : " on")}.png"));
    }
}
