/*
 * Drives a StateMachine through small written templates and compares the hooks that its actions
 * heard, in order, with an expected story. Template turns the text into states whose actions are
 * Step objects; a Step writes to the static Story when it is set up, entered or left, and reads
 * from the marks in its own text what else to do there. Story and Tells are shared by all steps,
 * so the test that reads the story clears it first, and the one that silences the steps turns them
 * on again.
 */
namespace Qov.Tests;

public class MachineTests : EngineTest
{
    /// <summary>
    /// States as "A two>go one! =B": the state A, an action that sends "go" when it is entered, one that finishes, then B follows. "~"
    /// installs the template anew, "?" sends while it is left, "@go" is another event that leads to the state.
    /// </summary>
    [Theory]
    [InlineData("the first state begins by itself", "A one two", "", "setup one two +one +two")]
    [InlineData("unless it waits for an event", "A @go one", "nothing go", "setup one +one")]
    [InlineData("exits come before entries", "A one | B two", "B", "setup one two +one -one +two")]
    [InlineData("a state can follow itself", "A one", "A", "setup one +one -one +one")]
    [InlineData("an event inside a hook counts once that has returned", "A one two>B three | B four", "",
        "setup one two three four +one +two -one -two +four")]
    [InlineData("of two only the first counts", "A one>B>C | B two | C three", "", "setup one two three +one -one +two")]
    [InlineData("what is sent while leaving is dropped", "A one?C | B two | C three", "B", "setup one two three +one -one +two")]
    [InlineData("when all is finished the next follows", "A one! two! =B | B three", "", "setup one two three +one +two -one -two +three")]
    [InlineData("one that goes on holds the state", "A one! two =B | B three", "", "setup one two three +one +two")]
    [InlineData("an action that reloads its own machine", "A one | B two~ three", "B",
        "setup one two three +one -one +two -two setup one two three +one")]
    public void Runs(string rule, string text, string events, string expected)
    {
        // Story is static and outlives a test case; the lines of an earlier case would stand in
        // front of this one's.
        Step.Story.Clear();
        var machine = new SceneObject("figure").Add<StateMachine>();
        machine.Install(Template(text));
        // A state is reached by its own name or by one of its "@" words: of "nothing go" the first
        // leads nowhere and the second to A.
        foreach (string happening in events.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            machine.SendEvent(happening);
        Assert.True(expected == string.Join(' ', Step.Story).Replace("setup setup", "setup"), $"{rule}: {string.Join(' ', Step.Story)}");
    }

    [Fact]
    public void A_frozen_machine_stands_but_hears_events()
    {
        var machine = new SceneObject("figure").Add<StateMachine>();
        machine.Install(Template("A one | B two"));
        machine.Runs = false;
        Game.Step();
        Assert.Equal(0, machine.StateSeconds);
        Assert.True(machine.SendEvent("B"));
        Assert.False(machine.SendEvent("C"));
        machine.Runs = true;
        Game.Step();
        // The state changed while the machine stood, but its time begins with the first frame that
        // runs, so exactly one Delta has passed.
        Assert.Equal(("B", Clock.Delta), (machine.ActiveState, machine.StateSeconds));
    }

    [Fact]
    public void Actions_are_as_they_were_written_each_time_and_cost_no_memory()
    {
        var machine = new SceneObject("figure").Add<StateMachine>();
        MachineTemplate first = Template("A one | B two"), second = Template("A three");
        machine.Install(first);
        ((Step)machine.ActiveActions[0]).Count = 7;
        machine.Variable<float>("range") = 3;
        // The rounds show that a return to the first template brings back neither the 7 nor the 3,
        // and they let whatever is made just once be made before memory is measured.
        for (int i = 0; i < 3; i++)
        {
            machine.Install(second);
            machine.Install(first);
        }
        Assert.Equal(0, ((Step)machine.ActiveActions[0]).Count);
        Assert.Equal(0, new Var<float>(5, "range").In(machine));

        // The strings of the story would count as allocated memory, so the hooks return before
        // they build one.
        Step.Tells = false;
        long before = GC.GetAllocatedBytesForCurrentThread();
        machine.Install(second);
        machine.Install(first);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Step.Tells = true;
    }

    [Fact]
    public void A_machine_that_goes_round_and_round_is_told_and_ends()
    {
        var machine = new SceneObject("figure").Add<StateMachine>();
        // Both states finish as soon as they are entered, so the change from A to B and back would
        // never come to rest within one call.
        machine.Install(Template("A one! =B | B two! =A"));
        Assert.Contains("round and round", Assert.Single(TakeErrors()));
        Game.Step();
        Assert.Single(TakeErrors()); // it is told once in each frame
    }

    /// <summary>
    /// "A two&gt;go one! =B" gives the state A with the steps "two&gt;go" and "one!", no events and
    /// "B" as Then. The steps keep their marks, since Step reads them itself. Without a "=" word
    /// Then is null.
    /// </summary>
    static MachineTemplate Template(string text) => new("test", [.. text.Split('|').Select(static state =>
    {
        string[] words = state.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new MachineState(words[0], [.. words[1..].Where(static word => word[0] is not ('@' or '='))
            .Select(static word => new Step { Text = word })])
        {
            On = [.. words.Where(static word => word[0] == '@').Select(static word => word[1..])],
            Then = words.FirstOrDefault(static word => word[0] == '=')?[1..],
        };
    })]);
}

public sealed partial class Step : StateAction
{
    public static readonly List<string> Story = [];
    public static bool Tells = true;

    [Authored] public string Text { get; set; } = "";
    public int Count;

    /// <summary>
    /// Cuts at the first mark, so "one&gt;B&gt;C" is told as "one".
    /// </summary>
    string Name => Text.Split('>', '!', '~', '?')[0];

    protected internal override void OnSetup()
    {
        if (!Tells)
            return;
        // An empty story, or one that ends with an enter or exit, means that a new setup begins.
        // After a plain name the same setup is still going on, so all its actions stand behind one
        // "setup".
        if (Story.LastOrDefault()?[0] is null or '+' or '-')
            Story.Add("setup");
        Story.Add(Name);
    }

    protected internal override void OnEnter()
    {
        if (!Tells)
            return;
        Story.Add("+" + Name);
        // "one>B>C" sends B, then C, and a text without ">" sends nothing. The change of state
        // waits until this hook has returned.
        foreach (string sent in Text.Split('>')[1..])
            Machine.SendEvent(sent);
        if (Text.Contains('!'))
            Finish();
        if (Text.Contains('~'))
            Machine.Reset();
    }

    protected internal override void OnExit()
    {
        if (!Tells)
            return;
        Story.Add("-" + Name);
        if (Text.Split('?') is [_, var sent])
            Machine.SendEvent(sent);
    }
}
