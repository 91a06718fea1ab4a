/*
 * Tests how a mind picks its behaviours, gives way to the player and steers. Teach puts small
 * tables into AIDataManager and sets the mind up from them, so it comes before DoToplogic or Run;
 * the outcome is read from two machines, Situation and Behaviour. The tests for the pad and the
 * town leave the mind's machines aside and install one state in the character's own StateMachine,
 * then read what it wrote to the pad after a single step. The test for the runner needs no
 * character and moves a point by what Detour answers.
 */
using System.Numerics;
using Qov.AI;
using static Qov.AI.PMPadPush;

namespace Qov.Tests.Battle;

public class MindTests : EngineTest
{
    readonly CharacterObject character;
    readonly QovAIController mind;

    public MindTests()
    {
        ActionWorld.Create();
        AIDataManager.CreateInstance();
        GamePlayPadManager.CreateInstance();
        character = Fighter(CharacterSide.Enemy);
        mind = character.Mind!;
    }

    /// <summary>Both lotteries roll from 0 to 99, the second right after the first, always from the same seed.</summary>
    [Theory]
    [InlineData("Guard never comes", 30, 30, 20, 20, 0)]
    [InlineData("what is left over goes to Move", 0, 25, 0, 35, 0)]
    public void Behaviours_are_drawn_by_their_shares(string what, params int[] shares)
    {
        Teach(shares, new("Act", new PMWaitTime()) { On = [QovAIController.KickEvent] });
        // Has the same seed as the mind and must roll as often as it does, two rolls for each
        // draw, or later draws fall out of step.
        var rolls = new Random(0);
        for (int i = 0; i < 90; i++)
        {
            int roll = rolls.Range(0, 99), sum = 0;
            // Adds up the shares until the roll lies below the sum. With 0 25 0 35 0, a roll of 40
            // passes 0, 25 and 25 and stops at 60, which is index 3. A roll of 60 or more finds
            // nothing, and Max turns the -1 into 0, which is Move.
            int kind = Math.Max(0, Array.FindIndex(shares, share => roll < (sum += share)));
            // The second roll parts the two behaviours of a kind, 50 to 50, as Teach sets them.
            string wanted = (TemplateType)kind + (rolls.Range(0, 99) < 50 ? "A" : "B");
            mind.DoToplogic(LogicType.ShortRange);
            Assert.True(wanted == Behaviour.Label, $"{what}, draw {i}: {wanted}, not {Behaviour.Label}");
        }
    }

    /// <summary>The behaviour that thinks again is replaced while it does so, at most once a frame.</summary>
    [Fact]
    public void A_behaviour_may_end_in_the_frame_in_which_it_begins()
    {
        // The whole share goes to the first kind, so each new draw is a Move again, be it A or B.
        Teach([100, 0, 0, 0, 0], new("Act", new PMThinkAgain()) { On = [QovAIController.KickEvent] });
        Assert.True(mind.Run());
        // Ten frames of thinking again must come to an end; a mind that replaced its behaviour
        // without limit would hang in the first.
        for (int i = 0; i < 10; i++)
            Game.Step();
        Assert.StartsWith("Move", Behaviour.Label);
    }

    [Fact]
    public void The_player_takes_over_once_and_the_mind_comes_back_a_second_after_he_let_go()
    {
        character.JoinSide(CharacterSide.Player);
        // The behaviour waits far longer than the test lasts, so it can't end by itself and be
        // taken for the player's doing.
        Teach([100, 0, 0, 0, 0], new("Act", new PMWaitTime { WaitTime = 60f }) { On = [QovAIController.KickEvent] });
        mind.Run();
        Game.Step();
        GamePlayPadManager.Instance.VirtualPadInputExist = true;
        // Three seconds of input held down. The state's own clock must show about 3; entering
        // Yield again in each frame would keep it near 0.
        for (int i = 0; i < 180; i++)
            Game.Step();
        Assert.Equal("Yield", Situation.ActiveState);
        Assert.InRange(Situation.StateSeconds, 2.9f, 3.1f); // entered once, not in each frame
        GamePlayPadManager.Instance.VirtualPadInputExist = false;
        double letGo = Clock.Time;
        // Counts from the release until Yield is left, which must take about one second.
        Game.StepUntil(() => Situation.ActiveState != "Yield");
        Assert.InRange(Clock.Time - letGo, 0.95, 1.1);
    }

    /// <summary>Its target stands at +z, three metres away.</summary>
    [Theory]
    [InlineData(PADTYPE.PAD_F, false, 0, 1)]
    [InlineData(PADTYPE.PAD_B, false, 0, -1)]
    [InlineData(PADTYPE.PAD_L, false, -1, 0)]
    [InlineData(PADTYPE.PAD_R, false, 1, 0)]
    [InlineData(PADTYPE.PAD_FL, false, -0.7071, 0.7071)]
    [InlineData(PADTYPE.PAD_BR, false, 0.7071, -0.7071)]
    [InlineData(PADTYPE.PAD_R, true, 2000, 0)]
    [InlineData(PADTYPE.PAD_CHANGE, false, 0, 0)]
    public void The_pad_is_pushed_by_the_worlds_axes(PADTYPE type, bool isStep, float x, float z)
    {
        var target = Fighter(CharacterSide.Player);
        target.Position = new Vector3(0, 0, 3);
        mind.TargetHandle = target.Handle;
        var machine = character.Object.Add<StateMachine>();
        machine.Install(new("test", new MachineState("Push", new PMPadPush { PadType = type, stepMove = isStep })));
        Game.Step();
        var pad = character.Pad!;
        // A step is written as a flick of length 2000 and a walk as a direction of length 1; the
        // other value must stay zero.
        var (written, other) = isStep ? (pad.StickFlickVelocity, pad.StickDir) : (pad.StickDir, pad.StickFlickVelocity);
        Assert.True(Vector2.Distance(new(x, z), written) < 0.001f, written.ToString());
        // Strength is 1 for walking only. The two sides x and z are equal just in the PAD_CHANGE
        // row, which pushes nothing.
        Assert.Equal((default, isStep || x == z ? 0 : 1), (other, pad.StickStrength));
    }

    /// <summary>Straight ahead stands something: a pillar, or a wall with its end on one side.</summary>
    [Theory]
    [InlineData("a pillar", 0, 1)]
    [InlineData("a long wall", 2, 6)]
    public void A_runner_comes_past_what_is_in_his_way(string what, float x, float width)
    {
        // The pillar reaches from -0.5 to 0.5 in x, the long wall from -1 to 5, so both bar the
        // straight way and the wall's near end is on the left.
        new SceneObject("wall") { Position = new Vector3(x, 1, 3), Layer = (int)CollisionLayer.MapWall }.Add<BoxShape>().Size =
            new Vector3(width, 2, 1);
        var (at, goal, detour) = (Vector3.Zero, new Vector3(0, 0, 6), new Detour());
        // One Detour serves the whole run, asked anew every 0.1 m. The 300 rounds keep a runner
        // who is stuck from looping for ever.
        for (int i = 0; i < 300 && Vector3.Distance(at, goal) > 0.2f; i++)
            at += detour.Lead(at, Vector3.Normalize(goal - at), Vector3.Distance(at, goal)) * 0.1f;
        Assert.True(Vector3.Distance(at, goal) <= 0.2f, $"{what}: {at}");
    }

    /// <summary>In a clan's town: the wall is 2 m wide and stands before him, or beside him.</summary>
    [Theory]
    [InlineData("to where he is wanted", 3, 0, 9, true)]
    [InlineData("no farther than there", 0.4, 0, 9, false)]
    [InlineData("not against a wall", 3, 0, 0.5, false)]
    [InlineData("past a wall", 3, 1.6, 0.5, true)]
    public void Others_walk_about_in_the_town(string what, float goal, float wallX, float wallZ, bool walks)
    {
        character.Object.Add<CapsuleShape>().Center = new Vector3(0, 0.85f, 0);
        var wall = new SceneObject("wall") { Position = new Vector3(wallX, 1, wallZ), Layer = (int)CollisionLayer.MapWall }.Add<BoxShape>();
        // At x = 0 the wall covers -1 to 1 and bars him; at x = 1.6 it begins at 0.6 and leaves
        // his way free.
        wall.Size = new Vector3(2, 2, 0.2f);
        QovAIBlackboard.CreateInstance();
        QovAIBlackboard.Instance.SetCharacterBlackboard(character.Handle, new Vector3(0, 0, goal));
        character.Object.Add<StateMachine>().Install(new("town", new MachineState("Walk", new PMClanHome())));
        Game.Step();
        // The comparison with 0 binds tighter than ==, so this asks whether "walks" agrees with
        // there being any push.
        Assert.True(walks == character.Pad!.StickStrength > 0, what);
    }

    static CharacterObject Fighter(CharacterSide side)
    {
        var fighter = ActionWorld.Fighter(side);
        fighter.Object.Add<GamePlayPad>();
        fighter.Object.Add<QovAIController>();
        return fighter;
    }

    /// <summary>
    /// The mind's two machines are told apart only by their order on the object: the situation
    /// first, the behaviour second.
    /// </summary>
    StateMachine Situation => character.Object.GetAll<AIStateMachine>()[0];
    StateMachine Behaviour => character.Object.GetAll<AIStateMachine>()[1];

    /// <summary>A kind with two behaviours of each sort, alike but for their names.</summary>
    void Teach(int[] shares, MachineState behaviour)
    {
        // The last value of TemplateType is left out; each of the others gets an entry in the
        // table, at its own index.
        var kinds = Enum.GetValues<TemplateType>()[..^1];
        var names = kinds.SelectMany(static kind => new[] { $"{kind}A", $"{kind}B" });
        // The tables hang together by name: aiId 7 leads to "test", "test" to the shares, and each
        // ActionName to the machine template of that name. Thinking again or restarting enters
        // Begin, which leads to Act, where a behaviour is drawn; Yield leads back to Begin.
        AIDataManager.Instance.Use(
            new() { param = [new() { aiId = 7, logicName = "test", behaviourTemplate = new int[5] }] },
            new() { param = [new() { logicName = "test", probability = [new() { value = shares }] }] },
            new()
            {
                Table = [.. kinds.Select(static kind => new AIDataBehaviour.Param
                {
                    Logic = [new() { Situation = [new() { Item = [new() { ActionName = $"{kind}A", Probability = 50 },
                        new() { ActionName = $"{kind}B", Probability = 50 }] }] }],
                })],
            },
            [new(AIDataManager.SituationTemplate,
                new("Begin", new PMCheckPuase()) { On = [QovAIController.RestartEvent, QovAIController.ThinkAgainEvent], Then = "Act" },
                new MachineState("Act", new PMTopLogic()),
                new("Yield", new PMCheckInvalidTime()) { On = [QovAIController.InvalidTimeEvent], Then = "Begin" }),
            .. names.Select(name => new MachineTemplate(name, behaviour))]);
        // Looks up the row with aiId 7, so the tables must be in use by now.
        mind.Setup(7);
    }
}
