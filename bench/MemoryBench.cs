using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What is left behind at home, after many screens and after battles of each kind: a player stays for hours.</summary>
static class MemoryBench
{
    const int Walks = 2, Rounds = 9, Battles = 3; // one match a walk: the arena doesn't allow more

    static readonly string[] screens =
        ["Gasha", "FormationGrowth", "StatueBuildSelect", "VorlanQuestCategorySelect", "PvpHome", "Shop1"];

    static readonly (string Name, string Stage)[] battles =
        [("battles of turns", "STAGE_01_01_01"), ("battles by hand", "STAGE_02_01_01"), ("matches in the arena", Fight.Versus)];

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("qov-bench").FullName;
        using (var window = new Window("bench", 1600, 900, hidden: true))
        using (new Client(folder, stepped: true, opensAll: true))
        {
            var renderer = new SceneRenderer(window.Graphics);
            var person = new Player();
            var road = new Road(person);
            var before = Weigh("home");
            for (int walk = 1; walk <= Walks; walk++) // the same one again ends where the first one did
            {
                for (int i = 0; i < Rounds; i++)
                    See(screens);
                before = Weigh($"walk {walk}, after {Rounds * screens.Length} screens", before);
                foreach (var (name, stage) in battles)
                {
                    int count = stage == Fight.Versus ? 1 : Battles;
                    for (int i = 0; i < count; i++)
                        Play(stage);
                    before = Weigh($"walk {walk}, after {count} {name}", before);
                }
            }

            void See(string[] some)
            {
                foreach (string screen in some)
                {
                    road.To(screen);
                    person.StepSeconds(1); // who is there for the first time may be told a story, which the next way skips
                    Draw();
                }
            }

            void Play(string stage)
            {
                road.To("Mypage");
                road.Rest();
                var options = new Options { Headless = true, Team = "@60 4000_01 4010_01 4020_01" };
                FightWatch.Play(person, options, stage, TriedTeam.For(options), null, TextWriter.Null);
                Draw();
            }

            void Draw()
            {
                for (int frame = 0; frame < 3; frame++)
                {
                    Game.Step(1.0 / 60);
                    renderer.Draw(1600, 900);
                }
            }

            Weight Weigh(string when, Weight? last = null)
            {
                road.To("Mypage");
                road.Rest();
                for (int i = 0; i < 10; i++) // the player looks at home for a while, and what isn't needed goes
                {
                    person.StepSeconds(0.4);
                    GC.WaitForPendingFinalizers();
                    Draw();
                }
                double resident = Environment.WorkingSet / 1e6;
                for (int i = 0; i < 3; i++) // what has a finalizer goes after the first time
                {
                    GC.Collect();
                    GC.WaitForPendingFinalizers();
                }
                Draw();
                int objects = Scenes.All.Append(Scene.Permanent).Sum(static scene => scene.Roots.Sum(Count));
                var now = new Weight(objects, GC.GetTotalMemory(forceFullCollection: true) / 1e6, window.Graphics.Kept, resident);
                Console.WriteLine($"{when}: {now.Objects} objects, {now.Megabytes:0.0} MB alive, {now.Graphics} things in graphics memory, "
                    + $"{now.Resident:0} MB resident{(last is { } old ? $"; alive {now.Megabytes / old.Megabytes:0.00} of before" : "")}");
                return now;
            }
        }
        Directory.Delete(folder, recursive: true);
    }

    static int Count(SceneObject item) => 1 + item.Children.Sum(Count);

    readonly record struct Weight(int Objects, double Megabytes, int Graphics, double Resident);
}
