using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What is left behind at home, after many screens and after battles of each kind: a player stays for hours.</summary>
static class MemoryBench
{
    const int Rounds = 17, Battles = 4, Matches = 1; // beside the first of each; more matches the arena doesn't allow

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
            var first = Weigh("home");
            See(screens);
            foreach (var (_, stage) in battles)
                Play(stage);
            var before = Weigh("after each screen and battle once", first);

            for (int i = 1; i < Rounds; i++)
                See(screens);
            before = Weigh($"after {(Rounds - 1) * screens.Length} more screens", before);
            foreach (var (name, stage) in battles)
            {
                int count = stage == Fight.Versus ? Matches : Battles;
                for (int i = 0; i < count; i++)
                    Play(stage);
                before = Weigh($"after {count} more {name}", before);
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
                Draw();
                for (int i = 0; i < 3; i++) // what has a finalizer goes after the first time
                {
                    GC.Collect();
                    GC.WaitForPendingFinalizers();
                }
                Draw();
                int objects = Scenes.All.Append(Scene.Permanent).Sum(static scene => scene.Roots.Sum(Count));
                var now = new Weight(objects, GC.GetTotalMemory(forceFullCollection: true) / 1e6, window.Graphics.Kept,
                    Environment.WorkingSet / 1e6);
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
