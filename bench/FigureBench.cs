/*
 * Measures two costs of animated figures: installing an action set on one of them, and updating
 * twenty of them for a frame. Build makes the figures from the game's own content, all idling.
 * Measure then runs each action many times, with a game step before each round, and prints the
 * average time and allocation of one call. The first action works on one of the same machines that
 * the second one sweeps, so it leaves that machine installed and started again.
 */
using System.Diagnostics;
using GwSystem.GwMotora;
using Qov.Content;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What the figures of a battle cost: a change of action set, and a frame of twenty that move.</summary>
static class FigureBench
{
    const int Figures = 20, Rounds = 2_000;

    public static void Run()
    {
        var (root, machines) = Build();
        var one = machines[0];
        var template = one.Template!;
        Measure("a change of action set", 40, () =>
        {
            // The machine gets the template it already has, so each call does the same work; the
            // event then starts it as in Build.
            one.Install(template);
            one.SendEvent("Entry_0");
        });
        var animators = machines.ConvertAll(static machine => machine.Object.Get<AnimatorController>()!);
        Measure($"a frame of {Figures} figures", 1, () =>
        {
            // As two passes: all figures are moved before the first machine is swept.
            foreach (var animator in animators)
                animator.UpdateAnimation(1f / 60);
            for (int i = 0; i < machines.Count; i++)
                FsmEventFireAction.Sweep(machines[i], actionPause: false);
        });
        root.Destroy();
    }

    /// <param name="times">In each frame.</param>
    static void Measure(string what, int times, Action action)
    {
        var (ticks, memory) = (0L, 0L);
        // Runs from -1,000 to 1,999: the negative rounds are played but not counted, which leaves
        // exactly the 2,000 that the averages divide by.
        for (int round = -Rounds / 2; round < Rounds; round++)
        {
            // Stepped before the readings are taken, so the game's own frame is not in the result.
            Game.Step(1.0 / 60);
            long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            for (int i = 0; i < times; i++)
                action();
            if (round >= 0) // the first rounds warm up
                (ticks, memory) = (ticks + Stopwatch.GetTimestamp() - start, memory + GC.GetAllocatedBytesForCurrentThread() - bytes);
        }
        // Ticks become microseconds for a single call; the bytes are divided as whole numbers, so
        // less than one byte a call prints as 0.
        Console.WriteLine($"{what}: {ticks * 1e6 / Stopwatch.Frequency / Rounds / times:0.00} µs, {memory / Rounds / times} bytes");
    }

    /// <summary>Copies of a statue that idle as in a battle of turns.</summary>
    static (SceneObject root, List<StateMachine> machines) Build()
    {
        var source = new ContentSource(new ContentOptions(), new Problems());
        var actions = new ActionBook(ClipBook.Read(source.Texts("clips"), source.Problems), new Known(), source.Problems);
        actions.Read(source.Texts("actions"));
        var clip = source.ReadClips().Find(static clip => clip.clip.Name == "IDLE").clip;
        var sets = MachineFile.Read(actions.Assets().First(static asset => asset.Path == "actions/turn/common").Make());
        // First throws if no set has such a name, so missing content ends the benchmark here.
        var idle = sets.First(static set => set.Name.EndsWith("_IDLE", StringComparison.Ordinal));
        var statue = FigureBook.Read(source.Texts("figures"), source.Problems)[0];
        var template = FigureFile.Read(statue.Model.Value).ToTemplate();

        var root = new SceneObject("figures");
        var machines = new List<StateMachine>();
        for (int i = 0; i < Figures; i++)
        {
            // Each figure hangs below the root, which lets Run remove them all by destroying that
            // one object.
            var figure = new SceneObject($"figure{i}", root);
            template.Copy(figure).Name = figure.Name;
            var animator = figure.Add<AnimatorController>();
            // Looped, so that the figures still move after thousands of rounds.
            animator.Play(new AnimationData(clip) { loop = true }, 0);
            var machine = figure.Add<StateMachine>();
            machine.Install(idle);
            machine.SendEvent("Entry_0");
            machines.Add(machine);
        }
        return (root, machines);
    }
}
