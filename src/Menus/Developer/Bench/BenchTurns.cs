/*
 * Leads one statue by the character proxy's events, playing either one of its action sets or a
 * short scripted course of several commands. Come has to run first: it loads, creates and sets up
 * the character, and the callback it passes fills the model that the other members read. Play then
 * picks a course by the button's name or sends the set to the proxy. Commands reach the character
 * by the one member's handle, and movement is reckoned from the place given at construction.
 */
using System.Collections;
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov;

/// <summary>The bench's statue as it is where turns are taken: commands lead it, without a battle.</summary>
sealed class BenchTurns(int statue, Vector3 place)
{
    readonly dtbattle.TeamCharacterInfo member = new()
    {
        handle = dtbattle.TeamManager.CreateHandle(),
        attribute = dtbattle.InTeamAttribute.Leader,
        statueInfo = BattleBench.SettingsOf(statue).statueInfo!,
    };

    const string Strike = "Come, strike, return", Change = "Leave, take the place", Freeze = "Stand still in a blow";

    /// <summary>What a battle asks of somebody beside his sets.</summary>
    public static readonly BenchSet[] Commands = [new(Strike, 0), new(Change, 0), new(Freeze, 0)];

    /// <summary>
    /// Null until a load command's callback has run; till then GoBack and the scripted courses do
    /// nothing, and Machine and Animator are null.
    /// </summary>
    dtbattle.CharacterObject? model;

    public StateMachine? Machine => model?.Get<StateMachine>();
    public AnimatorController? Animator => model?.Get<AnimatorController>();

    public IEnumerator Come()
    {
        // Each step is waited for before the next is sent, so the pose is set only when creation
        // and setup are over.
        yield return Load(LoadCharaResource);
        yield return Load(CreateHomeCharacter);
        yield return Load(SetupCharacter);
        GoBack();
    }

    IEnumerator Load(dtbattle.CharacterProxyEventType type) => Send(type, new dtbattle.CharacterLoadCommand
    {
        personalSituationIdList = [statue],
        statueInfoList = [member],
        callbackFunc = made => model = made,
    });

    public void GoBack() => model?.SetPose(place, Quaternion.Identity);

    public void Play(BenchSet set)
    {
        var course = set.Name switch
        {
            Strike => StrikeAndReturn(),
            Change => ChangePlaces(),
            Freeze => StandStill(),
            _ => null,
        };
        // A name that is none of the three constants is taken as an action set: "ATTACK" with
        // entry 2 goes straight to the proxy, without a course.
        if (course is null)
            dtbattle.BattleProxy.SendEventToCharacterProxy(ActCharacterDirect, Act(set.Name, set.Entry));
        else
            model?.Start(course);
    }

    dtbattle.ActionSetCommand Act(string set, int entry) =>
        new() { handle = member.handle, ActionSet = HashString.Create(set), Entry = entry };

    static IEnumerator Send(dtbattle.CharacterProxyEventType type, dtbattle.BattleCharacterBaseCommand command) =>
        dtbattle.BattleProxy.SendAndWaitEventToCharacterProxy(type, command);

    /// <summary>
    /// The way is an offset from the bench's place, not from where the character stands, so default
    /// leads to the place itself.
    /// </summary>
    IEnumerator Go(dtbattle.CharacterProxyEventType type, Vector3 way, bool isOut = false) =>
        Send(type, new dtbattle.CharacterMoveCommand { handle = member.handle, pos = place + way, isOut = isOut });

    IEnumerator StrikeAndReturn()
    {
        // The character is first put 2.4 behind the place, so that there is a way to walk before
        // the blow. It also ends there, not at the place, until GoBack is called.
        var home = new Vector3(0, 0, -2.4f);
        model?.SetPose(place + home, Quaternion.Identity);
        yield return Go(MovePosCharacter, default);
        yield return Send(ActCharacter, Act("ATTACK", 0));
        yield return Go(MovePosCharacter, home);
    }

    IEnumerator ChangePlaces()
    {
        yield return Go(StepMoveCharacter, new(-3, 0, -1), isOut: true);
        yield return Go(StepMoveCharacter, default);
    }

    IEnumerator StandStill()
    {
        // Sent without waiting, so that the pause falls 0.3 seconds into the attack. With the
        // waiting Send of StrikeAndReturn it would come only after the blow.
        dtbattle.BattleProxy.SendEventToCharacterProxy(ActCharacterDirect, Act("ATTACK", 0));
        yield return Wait.Seconds(0.3);
        yield return Send(AllCharaPause, new dtbattle.AllCharaPauseCommand { pauseTime = 1 });
    }

    public void Leave() => dtbattle.CharacterProxyManager.Instance?.Clean();
}
