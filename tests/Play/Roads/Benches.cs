using System.Numerics;
using GwSystem.GwFrameWork;
using GwSystem.GwMotora;
using GwSystem.GwObject;
using Qov.Content;
using Qov.Desktop;
using Qov.Engine;
using Xunit;

namespace Qov.Tests.Play;

public static class Benches
{
    /// <summary>Whoever tries statues lets them come and go, and sees a special skill's scene; nobody needs a server.</summary>
    [Play]
    public static void Statues_come_and_go_on_the_bench(Session session)
    {
        using var client = Client.Show("BattleBenchUI", stepped: true);
        var player = session.Player;
        player.WaitFor("enemyButton");
        player.StepSeconds(1);
        Assert.Equal((1, 1), Sides());
        player.Tap("enemyButton");
        player.StepSeconds(1);
        player.Tap("friendButton");
        player.StepSeconds(1);
        Assert.Equal((2, 2), Sides());
        player.Tap("awayButton");
        player.StepSeconds(0.2);
        Assert.Equal((2, 1), Sides());

        player.Tap("sceneButton");
        player.Wait(static () => Scenes.Find("SpecialSkill") is not null, "the scene");
        player.Wait(static () => Scenes.Find("SpecialSkill") is null, "its end");
        player.StepSeconds(1);
        player.Tap("turnSwitch");
        Assert.DoesNotContain("AUTO_POSITIONING", player.ReadAll());
        player.Tap("content/Button[5]");
        player.StepSeconds(0.2);
        Assert.Contains("APPEAL_PLAYER_SKILL", player.Read("stateText"));
    }

    /// <summary>A figure of the turn battle asks its way through a set that has all its questions, then goes where it is sent. There is
    /// no battle around it.</summary>
    [Play]
    public static void A_figure_of_turns_asks_and_goes_its_way(Session session)
    {
        const string Questions = """
            <Actions of="4000_0_ilvaro" battle="turn"><Machine name="ASK">
              <State name="Far" entry="0"><DoAction animationName="IDLE" loop="yes"/>
                <FsmEventDtTargetLength goRangeNon="Side" goRangeVeryNear="No" goRangeNear="No" goRangeFar="No"
                  goRangeVeryFar="No"/></State>
              <State name="Side"><FsmEventDtTargetFrontBack goFront="Roll" goBack="No"/></State>
              <State name="Roll"><FsmEventDtTargetRoll goNon="Tall" goLeft="No" goRight="No"/></State>
              <State name="Tall"><FsmEventDtHeight goNormal="Reach" goSmall="No"/></State>
              <State name="Reach"><FsmEventDtAdjustPosType goDepart="Others" goApproach="No"/></State>
              <State name="Others"><FsmEventDtAllActionWait go="Strong"/></State>
              <State name="Strong"><FsmEventDtGetStatueStatus value="1" goLower="Buff" goHigher="No"/></State>
              <State name="Buff"><FsmEventIsDtBuff buffId="NONE" go="No" goNon="Main"/></State>
              <State name="Main"><FsmEventMainOrSub go="Wait"/></State>
              <State name="Wait"><FsmEventStateSec stateSec="0.1" go="Yes"/></State>
              <State name="Yes" loop="yes"/>
              <State name="No" loop="yes"/>
            </Machine>
            <Machine name="GO">
              <State name="Aside" entry="0"><DoAction animationName="RUN" loop="yes"/>
                <DoDtTargetMoveAreaPos targetPoint="7" moveValue="9" goMoveEnd="Turn"/></State>
              <State name="Turn"><DoDtTargetRollInitial speed="900" goMoveEnd="Ahead"/></State>
              <State name="Ahead"><ProcessMoveAhead moveSpeed="2" moveEndSec="0.5" ignoreTargetCharacterHit="yes"/>
                <FsmEventStateSec stateSec="0.6" go="There"/></State>
              <State name="There" loop="yes"/>
            </Machine></Actions>
            """;
        using var client = Client.Show("BattleBenchUI", stepped: true);
        var player = session.Player;
        player.WaitFor("enemyButton");
        player.StepSeconds(1);
        player.Tap("turnSwitch");
        player.Wait(static () => dtbattle.CharacterProxyManager.Instance.Proxies is [{ IsActing: false }], "the figure");

        player.Tap("content/Button[0]"); // comes, strikes, returns
        player.StepSeconds(0.5);
        Assert.InRange(Place().Z, -1.3f, 0);
        player.StepSeconds(3);
        Assert.Equal(-3.6f, Place().Z, 0.1f);

        var problems = new Problems();
        var book = new ActionBook(ClipBook.Read([], problems), new Known(), problems);
        book.Read([("ask.xml", Questions)]);
        var asset = book.Assets().First();
        StatueActionResourceManager.Instance.RegistStatueActionSetData("dt_ask", asset.Path, ActionSetSet.Read(asset.Make()));
        var proxy = dtbattle.CharacterProxyManager.Instance.Proxies[0];
        Assert.Equal("Yes", Play("ASK", 1));
        Assert.Equal("There", Play("GO", 2));
        Assert.Equal(0, Vector3.Distance(new(2.5f, 0, 1), Place()), 0.05f); // from 2.5 m beside the middle a metre ahead

        static Vector3 Place() => dtbattle.CharacterProxyManager.Instance.Proxies[0].GetCharacterObject()!.Position;

        string Play(string set, double seconds)
        {
            dtbattle.BattleProxy.SendEventToCharacterProxy(dtbattle.CharacterProxyEventType.ActCharacterDirect,
                new dtbattle.ActionSetCommand
                {
                    handle = proxy.Handle,
                    targetHandle = proxy.Handle,
                    ActionSet = HashString.Create(set),
                });
            player.StepSeconds(seconds);
            return $"{proxy.GetCharacterObject()!.Get<StateMachine>()!.ActiveState}";
        }
    }

    static (int own, int foes) Sides()
    {
        var all = GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal).OfType<CharacterObject>().ToList();
        return (all.Count(static one => one.Side == CharacterSide.Player), all.Count(static one => one.Side == CharacterSide.Enemy));
    }
}
