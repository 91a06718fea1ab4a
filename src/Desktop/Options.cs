/*
 * Turns the words of the command line into one unchangeable record that the rest of the program
 * reads. Parse begins with the defaults and goes through the words from left to right; each option
 * replaces the record by a copy with its own value, and takes the word after it if it needs one.
 * So a later option wins over an earlier one, and some set a second property besides their own.
 * What the properties imply together, such as whether a window is needed, is worked out from them
 * when asked.
 */
using System.Globalization;

namespace Qov.Desktop;

/// <summary>What the command line asks for.</summary>
sealed record Options
{
    /// <summary>
    /// Parse doesn't read this text, so a new option has to be written both here and in its switch.
    /// The closing quotes set the margin: what stands left of them is cut from each line.
    /// </summary>
    public const string Help = """
        Qov                      plays
          --data DIR             keeps saves, downloads and the local server's state in this folder; a new folder is a new player
          --go SCREEN            plays itself to any screen, such as Mypage, GashaResult or TrophyUI, and stays there;
                                 "SCREEN BUTTON BUTTON" taps these there, one after another
          --go STAGE_01_01_05    to this stage in the list of its chapter, whether or not it is open
          --battle STAGE         goes into a stage's battle (against another player's team: VERSUS by hand, ARENA in turns), up to the
                                 player's first command;
                                 with --headless alone it plays itself to the end and tells what happens
          --hand "KEYS SECONDS"  plays such a battle by hand, with --headless or --film: "S 3, fight JK 60" runs back for 3 s,
                                 then fights with these keys only
          --area "NUMBER LEVEL"  only one area of a stage, with a team of that level: for whoever places enemies
          --seed NUMBER          the same dice again for such a battle
          --times NUMBER         as many battles, each with the next seed and a new player; tells how they ended
          --double               at double speed
          --team "STATUES"       who fights in it for the player: "@40 4110_02 MIND_0003 3040_01"; + before one who helps the first
          --press "COMMANDS"     what he does first there, by the places of the buttons: "3 0 1" begins with the fourth
          --around "TURN HEIGHT METRES" seen from this side of who acts, in degrees, such as "200 10 3"
          --film DIR             saves pictures of it, or of what the screen of --go does, seven a second; "in" is how they come in
          --part "FROM TO NUMBER" of these seconds only, and so many a second; "4 7 20, 30 32 20" are two parts
          --sound FILE           saves what would be heard as WAV; the log tells what begins at which second of it
          --sight                tells what scenery hides in such a battle
          --moves "STATUES"      instead of all, a sheet of pictures for each move and fall of these: "5210 4080";
                                 "5210 FALL" for his falls alone, "4080 Sp" for special skills; with --part those seconds, too
          --tap OBJECT           touches this first, such as charaTouchArea at home; "A, B" touches B as soon as it answers, 1.5 s later
          --walk "OBJECTS"       taps these one after another, such as "summon quest home", in real time, and tells how long each way took
          --story NAME           tells a story of content/scripts; --film DIR saves its pages; with --battle STAGE over that battle
          --picture FILE         saves a PNG of the screen once it is at rest, then ends
          --pictures DIR         saves a PNG of every screen there is, then ends
          --clock                tells when each screen could be seen, in seconds since the start
          --make                 makes the content, tells how far it is, and ends
          --headless             no window, no sound, as fast as the machine allows
          --server ADDRESS       plays on another server than this machine's own
          --scene NAME           shows one scene alone, for those who write it
          --bench STATUE         tries what a statue does in battles, such as 4000
          --foes "STATUE MIND"   whom it fights there, such as "4010 guard, 4020 lens"
          --fight SECONDS        both fight by themselves; tells what they do, and --film DIR saves pictures of it
          --map SCENE            where it does that, such as map_hall_hiru
          --moment "SET SECONDS" what it does, and when it stands still for the picture, such as "ATTACK 0.3"; "COMBO" and "FIGHT" go on
          --gap METRES           how far apart they begin
          --guard STATUS         how the other one takes it: Armor, ArmorType2, Through, Counter
          --eye "X Y Z PITCH TURN" where one sees it from
        """;

    /// <summary>How a first start calls for a second process.</summary>
    public const string Make = "--make";

    /// <summary>
    /// A full path, worked out from the folder that is current while Parse runs. Film, Sound,
    /// Picture and Pictures are treated alike, so changing the folder later doesn't move them.
    /// </summary>
    public string? Data { get; init; }
    /// <summary>
    /// Set by other options, too: --battle and --story put Mypage here whatever stood before,
    /// --walk only if nothing did. "--go TrophyUI --battle X" therefore goes to Mypage, and
    /// "--battle X --go TrophyUI" to TrophyUI.
    /// </summary>
    public string? Go { get; init; }
    /// <summary>
    /// Taken as it is, without a look whether there is such a stage. Fight.Begin knows VERSUS and
    /// ARENA in capitals only; any other name is asked of the server as a stage.
    /// </summary>
    public string? Battle { get; init; }

    /// <summary>From 1, and of which level the team is there.</summary>
    public (int Number, int Level)? Area { get; init; }

    /// <summary>
    /// Kept as written. The class Hand splits it at commas and spaces and reads keys and seconds as
    /// each step comes up, so a mistake in it shows only during the fight.
    /// </summary>
    public string? Hand { get; init; }
    /// <summary>
    /// FightWatch.Play gives it to both the shared random numbers and the dice for damage before
    /// the battle begins. In a series it is the first of several: seed 5 with 3 times plays 5, 6
    /// and 7.
    /// </summary>
    public int Seed { get; init; } = 1;
    /// <summary>
    /// FightSeries starts a process for each and adds "--times 1" to its words, so that each of
    /// them plays a single battle.
    /// </summary>
    public int Times { get; init; } = 1;
    public bool IsDouble { get; init; }
    public string? Team { get; init; }
    /// <summary>
    /// Places counted from 0, split at single spaces: "3 0 1" becomes 3, 0, 1. Empty, not null,
    /// when nothing was asked.
    /// </summary>
    public IReadOnlyList<int> Press { get; init; } = [];
    public float[]? Around { get; init; }
    public bool HasSight { get; init; }
    /// <summary>
    /// In a battle this or Sound also makes FightWatch go on for nine seconds after the end, so
    /// that the result is still caught.
    /// </summary>
    public string? Film { get; init; }
    public string? Sound { get; init; }
    public string? Moves { get; init; }
    public string? Tap { get; init; }
    public string? Walk { get; init; }
    /// <summary>
    /// It also decides whether FightWatch turns its reel where there are Takes: without a part only
    /// the Takes go on, with one both do.
    /// </summary>
    public string? Part { get; init; }
    public string? Story { get; init; }
    public string? Picture { get; init; }
    public string? Pictures { get; init; }
    public bool Headless { get; init; }
    public bool HasClock { get; init; }
    public bool Makes { get; init; }
    /// <summary>
    /// Kept without slashes at its end.
    /// </summary>
    public string? Server { get; init; }
    /// <summary>
    /// Also set by --bench, to BattleBenchUI; of --scene and --bench the later one decides.
    /// </summary>
    public string? Scene { get; init; }
    /// <summary>
    /// There from the start, so that each option of the bench can copy it with one value changed,
    /// in any order: "--gap 4 --bench 4000" keeps the 4. Those options alone don't open the bench;
    /// only --bench sets the scene.
    /// </summary>
    public BattleBench Bench { get; init; } = new();

    /// <summary>
    /// Pictures need something to be drawn on even where nobody looks, so "--headless --film DIR"
    /// needs a window and ends by itself. Walk counts here but not in Ends.
    /// </summary>
    public bool NeedsWindow => !Headless || Picture is not null || Pictures is not null || Film is not null || Walk is not null;

    /// <summary>Ends by itself once it got where it should.</summary>
    public bool Ends => Headless || Film is not null || Picture is not null || Pictures is not null;

    /// <summary>
    /// No words give the defaults. An unknown word or a missing value throws an ArgumentException,
    /// a number that can't be read a FormatException, so a caller who wants to explain mistakes has
    /// to expect both.
    /// </summary>
    public static Options Parse(string[] args)
    {
        var options = new Options();
        int i = 0;
        // Value moves i on to the word it takes, and the loop then steps past it. FightSeries
        // relies on the order: it adds its own --times, --seed and --data behind the given words,
        // and these win.
        for (; i < args.Length; i++)
            options = args[i] switch
            {
                "--headless" => options with { Headless = true },
                "--clock" => options with { HasClock = true },
                Make => options with { Makes = true },
                "--data" => options with { Data = Path.GetFullPath(Value()) },
                "--go" => options with { Go = Value() },
                "--battle" => options with { Battle = Value(), Go = "Mypage" },
                "--times" => options with { Times = int.Parse(Value()) },
                "--area" => options with { Area = NumberAndLevel(Value().Split(' ')) },
                "--hand" => options with { Hand = Value() },
                "--seed" => options with { Seed = int.Parse(Value()) },
                "--double" => options with { IsDouble = true },
                "--team" => options with { Team = Value() },
                "--sight" => options with { HasSight = true },
                "--press" => options with { Press = [.. Value().Split(' ').Select(int.Parse)] },
                "--around" => options with { Around = [.. Value().Split(' ').Select(Number)] },
                "--moves" => options with { Moves = Value() },
                "--tap" => options with { Tap = Value() },
                "--walk" => options with { Walk = Value(), Go = options.Go ?? "Mypage" },
                "--part" => options with { Part = Value() },
                "--story" => options with { Story = Value(), Go = "Mypage" },
                "--film" => options with { Film = Path.GetFullPath(Value()) },
                "--sound" => options with { Sound = Path.GetFullPath(Value()) },
                "--picture" => options with { Picture = Path.GetFullPath(Value()) },
                "--pictures" => options with { Pictures = Path.GetFullPath(Value()) },
                "--server" => options with { Server = Value().TrimEnd('/') },
                "--scene" => options with { Scene = Value() },
                "--bench" => options with { Scene = "BattleBenchUI", Bench = options.Bench with { Statue = int.Parse(Value()) } },
                "--moment" => options with { Bench = options.Bench with { Moment = Value() } },
                "--gap" => options with { Bench = options.Bench with { Gap = Number(Value()) } },
                "--guard" => options with { Bench = options.Bench with { Guard = Enum.Parse<AttackReceiver.Status>(Value()) } },
                "--eye" => options with { Bench = options.Bench with { Eye = Value() } },
                "--foes" => options with { Bench = options.Bench with { Foes = Value() } },
                "--fight" => options with { Bench = options.Bench with { Seconds = double.Parse(Value(), CultureInfo.InvariantCulture) } },
                "--map" => options with { Bench = options.Bench with { Map = Value() } },
                _ => throw new ArgumentException($"unknown word '{args[i]}'"),
            };
        return options;

        // The level may be left out: "3 40" gives area 3 with level 40, "3" gives area 3 with
        // level 1.
        static (int, int) NumberAndLevel(string[] words) => (int.Parse(words[0]), words.Length > 1 ? int.Parse(words[1]) : 1);
        // A point is the decimal sign whatever the language of the machine, so "1.5" means the
        // same everywhere.
        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
        // Takes the next word whatever it looks like, so "-90 10 3" can be a value though it
        // begins with a dash. At the end of the words i hasn't moved yet, and the message names
        // the option itself.
        string Value() => i + 1 < args.Length ? args[++i] : throw new ArgumentException($"{args[i]} needs a value");
    }
}
