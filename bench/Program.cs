/*
 * Hands the words to Balance and PaceBench first and ends if either takes them; otherwise runs the
 * benches named, or all of them when there are no words.
 */
using Qov.Bench;
using Qov.dtbattle.Bench;

// dotnet run -c Release --project bench [-- name]
if (Balance.Run(args) || PaceBench.Run(args))
    return;
(string Name, Action Run)[] all =
[
    ("drawing", DrawingBench.Run),
    ("requests", RequestBench.Run),
    ("downloads", DownloadBench.Run),
    ("scenes", SceneBench.Run),
    ("menu", MenuBench.Run),
    ("sound", SoundBench.Run),
    ("turns", TurnBattleBench.Run),
    ("figures", FigureBench.Run),
    ("fight", FightBench.Run),
    ("home", HomeBench.Run),
    ("screens", ScreenBench.Run),
    ("memory", MemoryBench.Run),
    ("tables", TableBench.Run),
];
// The order of the table counts, not that of the words: "memory home" runs home first.
foreach (var (name, run) in all)
    if (args.Length == 0 || args.Contains(name))
        run();
