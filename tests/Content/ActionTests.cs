/*
 * Gives short texts with a slip in them to the readers of actions, minds, maps and stage tables,
 * and checks what they tell about it. A test sets its slip into surroundings of known length, so
 * that the place of the slip is known beforehand; the XML texts are written with single quotes,
 * which become double ones just before reading. The readers gather what they find in a Problems
 * list, where the expected words are then sought. CheckTold does this for action sets and keys,
 * while minds, maps and stages build their texts themselves.
 */
using Qov.Content;

namespace Qov.Tests.Content;

public class ActionTests : EngineTest
{
    /// <summary>What would stop a battle without a word, or be missed in it, is told with its line.</summary>
    [Theory]
    [InlineData("<State name='A' entry='0'><DoAktion/></State>", "there is no action DoAktion; did you mean 'DoAction'?")]
    [InlineData("<State name='A' entry='0' loop='yes'><DoAction animationNam='X'/></State>", "has no field 'animationNam'")]
    [InlineData("<State name='A' entry='0' loop='yes'><DoAction animationName='RUM'/></State>",
        "there is no clip 'RUM'; did you mean 'RUN'?")]
    [InlineData("<State name='A' entry='0' loop='yes'><DoAction animationName='RUN' playSpeed='fast'/></State>", "playSpeed")]
    [InlineData("<State name='A' entry='0'><DoAction animationName='RUN'/> <FsmEventAnimationEnd go='Bee'/></State> <State name='B' on='X'><DoRetireCharacter/></State>", "has no state 'Bee'")]
    [InlineData("<State name='A' entry='0'><DoAction animationName='RUN'/> <FsmEventAnimationEnd/></State>", "leads nowhere: write go=")]
    [InlineData("<State name='A' entry='0'><DoAction animationName='RUN'/></State>", "leads nowhere: nothing ends it")]
    [InlineData("<State name='A' entry='0' then='B'><DoAction animationName='RUN'/></State> <State name='B' then='A'><DoAction animationName='RUN'/></State>", "never ends")]
    [InlineData("<State name='A' entry='0' then='A'><DoAction animationName='RUN'/> <FsmEventAnimationEnd set='IDLE'/></State>",
        "has conditions, so it is never finished")]
    [InlineData("<State name='A' entry='0'><DoRetireCharacter/></State> <State name='B'><DoRetireCharacter/></State>",
        "nothing leads to the state B")]
    [InlineData("<State name='A' entry='0'><DoChangeActionSet actionSetId='IDEL'/></State>",
        "there is no action set 'IDEL'; did you mean 'IDLE'?")]
    [InlineData("</Machine><Machine name='SKILL_5'><State name='A' entry='0'><DoRetireCharacter/></State>",
        "no battle asks for the set SKILL_5")]
    [InlineData("</Machine><Machine name='STEP'><State name='A'><DoRetireCharacter/></State>", "STEP never begins")]
    public void SlipsInActionSetsAreTold(string states, string problem) =>
        CheckTold($"<Machine name='TEST'>\n{states}</Machine>", problem, line: 4);

    [Theory]
    [InlineData("<Clip name='A' time='1'>\n<Hit at='1.2'/></Clip>", "before")]
    [InlineData("<Clip name='A' time='1'>\n<Hitt at='0.2'/></Clip>", "there is no key <Hitt>; did you mean 'Hit'?")]
    [InlineData("<Clip name='A' time='1'>\n<Hit at='0.2' positionBone='WASTE'/></Clip>", "positionBone")]
    [InlineData("<Clip name='A' time='1'>\n<Hit at='0.2' stages='12'/></Clip>", "'12' is no stage")]
    [InlineData("<Clip name='A' time='1'>\n<Sound at='0' SoundPlayType='Voice' CueId='302'/></Clip>", "there is no sound 'Voice 302'")]
    [InlineData("\n<Machine name='SKILL_01'><State name='A' entry='0' loop='yes'><DoAction animationName='RUN'/></State></Machine>",
        "none of its clips has a <Hit>")]
    public void SlipsInKeysAreTold(string clip, string problem) => CheckTold(clip, problem, line: 4);

    /// <summary>A mind that thinks no more stands there for ever.</summary>
    [Theory]
    [InlineData("<ShortRange Rest='90'/><LongRange Rest='100'/>", "", "the shares of ShortRange are 90 percent, not 100", 1)]
    [InlineData("<ShortRange Rast='100'/><LongRange Rest='100'/>", "", "there is no behaviour Rast; did you mean 'Rest'?", 1)]
    [InlineData("<ShortRange Rest='100'/>", "", "doesn't know what to do in LongRange", 1)]
    [InlineData(Always, $"<Type name='b' id='10' distance='5' activeTime='3'>{Always}</Type>", "forgets", 2)]
    [InlineData(Always, $"<Type name='a' id='11'>{Always}</Type>", "name or id is taken", 2)]
    [InlineData(Always, "<Machine name='Idle' kind='Move'><State name='A'><PMWaitTime go='End'/></State></Machine>", "no type uses", 2)]
    [InlineData(Always, $"{Behaviour}<PMWaitTime go='B'/></State> <State name='B'><PMWaitTime go='A'/></State></Machine>", "never ends", 2)]
    [InlineData(Always, $"{Behaviour}<PMCheckTargetDistance Distance='$far' goArrival='End'/></State></Machine>", "nothing sets", 2)]
    [InlineData(Always, $"{Behaviour}<PMGetTarget/> <Go on='AI/FOND' to='End'/></State></Machine>", "did you mean 'AI/FOUND'?", 2)]
    public void SlipsInMindsAreTold(string situations, string more, string problem, int line)
    {
        // The behaviour that the shares in Always point to. It is left out below when the case
        // brings a machine Rest of its own, as the name would be there twice otherwise.
        const string Rest = "<Machine name='Rest' kind='Guard'><State name='A'><PMWaitTime go='End'/></State></Machine>";
        const string Asked = "<Machine name='AITemplateSituation'><State name='A' on='AI/RESTART' loop='yes'/></Machine>"
            + "<Machine name='AIClanHome'><State name='A' loop='yes'/></Machine>"
            + "<Machine name='AIBehaviourMoveTriggerPoint'><State name='A'><PMWaitTime go='End'/></State></Machine>";
        string text = $"<Ai><Type name='a' id='10'>{situations}</Type>\n{more}\n{(more.Contains("name='Rest'") ? "" : Rest)}{Asked}</Ai>";
        var problems = new Problems();
        new MindBook(new Known(), problems).Read([("test.xml", text.Replace('\'', '"'))]);
        // Exactly one problem may contain these words. Problems with other words don't matter
        // here, so a slip may have consequences that this test does not look at.
        var told = Assert.Single(problems.All, told => told.Text.Contains(problem));
        Assert.Equal(line, told.Place.Line);
    }

    /// <summary>
    /// Sound in itself: both ranges are there and the shares of each come to 100. With it as the
    /// first type, the slip must lie in what the case adds.
    /// </summary>
    const string Always = "<ShortRange Rest='100'/><LongRange Rest='100'/>";
    /// <summary>
    /// Left open on purpose: a case goes on inside the state and has to close both the state and
    /// the machine itself.
    /// </summary>
    const string Behaviour = "<Machine name='Rest' kind='Move'><State name='A'>";

    /// <summary>A battle on this map would have no place.</summary>
    [Theory]
    [InlineData("0 0 30", "", "there is no floor under 0 0 30")]
    [InlineData("0 0 0", "<Pillar pos='2 0 0' size='0.6 3'/>", "this Pillar stands in the fight around 0 0 0: 1.7 m")]
    [InlineData("0 0 0", "<Box pos='2 0 0' size='1 1 1' air='yes'/>", null)]
    [InlineData("0 0 0", "<Box pos='5 0 0' size='1 4 9'/>", null)]
    public void FightsNeedRoom(string point, string thing, string? problem)
    {
        var problems = new Problems();
        // The floor of 20 by 20 does not reach the point 0 0 30. The pillar at 2 with a width of
        // 0.6 comes as near as 2 - 0.3 = 1.7 m, which is too near. The box at 5 with a width of 1
        // ends at 4.5 and passes, and the one marked air passes although its side is at 1.5.
        string text = $"<Map><Base><Floor size='20 20'/>{thing}</Base><Day/><Night/><Turn><Points name='PosPivot' at='{point}'/></Turn></Map>";
        new MapBook(new SceneCompiler([]), problems).Read("map_test.xml", text.Replace('\'', '"'));
        // Stricter than the other tests: all problems are counted, so a sound map must give none
        // and a slip no second one.
        Assert.Equal(problem is null ? 0 : 1, problems.All.Count);
        Assert.Contains(problem ?? "", string.Concat(problems.All.Select(static told => told.Text)));
    }

    /// <summary>The server's tables are checked as well: a slip would show only when somebody has come that far.</summary>
    [Theory]
    [InlineData("map_hal,map_hall_run,Night,KILL_ALL,4010_01:2:10,1", "there is no scene 'map_hal_yoru'", 3)]
    [InlineData("map_hall,map_gallery_run,Night,KILL_ALL,4010_01:2:10,1", "map_gallery_run belongs to another map than map_hall", 12)]
    [InlineData("map_hall,map_hall_run,Night,KILL_ALL,4010_01:2:guard,1", "nobody thinks like 'guard'", 40)]
    [InlineData("map_hall,map_hall_run,Night,KILL_ALL,4010_01:2:10 4999_01:2:10,2", "the statue 4999_01 has no figure", 53)]
    [InlineData("map_hall,map_hall_run,Night,KILL_BOSS,4010_01:2:10,1", "nobody is one", 31)]
    [InlineData("map_hall,map_hall_run,Night,KILL_ALL,4010_01:2:10 4010_01:2:10,1 1:zone", "map_hall_run has no TRIGGER_02", 68)]
    [InlineData("map_hall,map_hall_run,Night,KILL_ALL,4010_01:2:10 4010_01:2:10,1", "1 of the enemies come in no wave", 66)]
    public void SlipsInStagesAreTold(string area, string problem, int column)
    {
        var known = new Known();
        // All that the table may refer to. A night on map_hall finds its scenes here, two waves
        // have one place each, and 4010 has a figure while 4999 has none. There is no trigger
        // among the places, which is what the case with a zone runs into.
        foreach (var (kind, name) in new[] { ("scene", "map_hall_base"), ("scene", "map_hall_yoru"), ("scene", "map_hall_run"),
            ("place", "map_hall_run/WAVE_01/01"), ("place", "map_hall_run/WAVE_02/01"), ("figure", "4010_0_dafwin"), ("mind", "10") })
            known.Add(kind, name);
        var problems = new Problems();
        new StageCheck(known, problems).Run("areas.csv", $"# Remark\nid,mapId,areaScene,dayNight,clearAreaType,enemies,waves\nA,{area}");
        var told = Assert.Single(problems.All, told => told.Text.Contains(problem));
        // The column is that of the part at fault, not of its cell: in the waves "1 1:zone" the
        // cell starts at 66, but the second wave at 68.
        Assert.Equal((3, column), (told.Place.Line, told.Place.Column));
    }

    /// <param name="line">Of the slip in the whole text.</param>
    static void CheckTold(string text, string problem, int line)
    {
        const string Needed = "<Actions><Clip name='RUN' time='1'/>\n<Machine name='IDLE'><State name='Stand' entry='0' loop='yes'><DoAction animationName='RUN'/></State></Machine>\n";
        var (problems, known) = (new Problems(), new Known());
        new ActionBook(ClipBook.Read([], problems), known, problems)
            .Read([("test.xml", $"{Needed}{text}</Actions>".Replace('\'', '"'))]);
        // Has to come after Read, which fills the same known: a name may be used before the place
        // where it is defined has been read.
        known.CheckWanted(problems);
        var told = Assert.Single(problems.All, told => told.Text.Contains(problem));
        Assert.Equal(line, told.Place.Line);
    }
}
