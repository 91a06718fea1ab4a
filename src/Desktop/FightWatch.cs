using System.Diagnostics;
using GwSystem.GwObject;
using Qov.dtbattle;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Lets a battle play itself to its end, reversals and all; tells what happens in it and what a frame of it costs.</summary>
/// <param name="save">Takes a picture; null for none.</param>
sealed class FightWatch(Player player, Options options, Action<string>? save)
{
    const double LongestWait = 30, SecondsAfterEnd = 9;

    readonly Reel reel = new(options, save);
    readonly HashSet<ObjectHandle> fallen = [];
    double start, lastNews;
    ObjectHandle actor;
    int area = -1, frames;
    long ticks, most, memory;
    uint events = 17;
    string result = "ended";

    /// <returns>False if nobody has won, or it hung.</returns>
    public bool Run(string stage)
    {
        GwSystem.GwUtil.Random.Shared.SetSeed(options.Seed);
        var fight = new Fight(player);
        fight.Begin(stage);
        fight.UntilAsked();
        if (options.IsDouble)
            BattleProxy.SendEvent(BattleProxyEventType.SpeedModeChanged, new EventMessageData((long)SpeedMode.Double));
        BattleProxy.SendEvent(BattleProxyEventType.AutoModeChanged, new EventMessageData((long)AutoMode.On));
        start = lastNews = Clock.Time;
        while (!Look())
        {
            reel.Turn(Clock.Time - start);
            Step();
        }
        Console.WriteLine($"{Clock.Time - start,6:0.0}  {result}");
        double each = ticks * 1000.0 / Stopwatch.Frequency / Math.Max(1, frames), longest = most * 1000.0 / Stopwatch.Frequency;
        Console.WriteLine($"{frames} frames: {each:0.00} ms each, at most {longest:0.0}; {memory / Math.Max(1, frames)} bytes each; events {events:x8}");
        // What follows belongs to the film.
        for (double end = Clock.Time + SecondsAfterEnd; options.Film is not null && Clock.Time < end; player.Step())
            reel.Turn(Clock.Time - start);
        return result == "won";
    }

    /// <summary>One frame, measured. Now and then somebody taps away what waits for a tap.</summary>
    void Step()
    {
        const int FramesBetweenTaps = 30;
        long bytes = GC.GetAllocatedBytesForCurrentThread(), begin = Stopwatch.GetTimestamp();
        player.Step();
        long passed = Stopwatch.GetTimestamp() - begin;
        (ticks, most, memory) = (ticks + passed, Math.Max(most, passed), memory + GC.GetAllocatedBytesForCurrentThread() - bytes);
        if (++frames % FramesBetweenTaps == 0)
            Fight.SkipCuts(player);
    }

    /// <summary>In each frame. True once the battle is over.</summary>
    bool Look()
    {
        if (Fight.Battle is not { } battle || battle.nextSceneControllType
            is NextSceneControllType.Result or NextSceneControllType.Failed or NextSceneControllType.ContinueCheck)
        {
            result = Fight.Battle?.nextSceneControllType == NextSceneControllType.Result ? "won" : "lost";
            return true;
        }
        if (battle.battleSceneController.currentAreaIdx != area)
        {
            area = battle.battleSceneController.currentAreaIdx;
            string teams = $"{Names(battle, dtbattle.TeamType.Player)} against {Names(battle, dtbattle.TeamType.Enemy)}";
            Tell($"area {area + 1} of {battle.battleSceneController.areaMaxNum}   {teams}");
        }
        if (battle.Actor != actor)
        {
            if (battle.reversalManager.CanUseReversalMode())
            {
                BattleProxy.SendEvent(BattleProxyEventType.ReversalUse, new EventMessageData(1));
                Tell("a reversal begins");
            }
            actor = battle.Actor;
            Tell($"{Name(battle, actor)} acts");
        }
        foreach (var member in battle.teamManager.Members())
            if (battle.GetCharacter(member.handle) is { IsDead: true } && fallen.Add(member.handle))
                Tell($"{Name(battle, member.handle)} falls");
        if (Clock.Time - lastNews > LongestWait)
            throw new PlayerException($"nothing has happened for {LongestWait} s; {Name(battle, actor)} was the last");
        return false;
    }

    void Tell(string news)
    {
        lastNews = Clock.Time;
        foreach (char letter in news)
            events = (events ^ letter) * 16777619;
        Console.WriteLine($"{Clock.Time - start,6:0.0}  {news}");
    }

    static string Name(dtbattle.BattleManager battle, ObjectHandle handle) =>
        battle.teamManager.GetTeamCharacterInfo(handle)?.statueInfo.statueId ?? "nobody";
    static string Names(dtbattle.BattleManager battle, dtbattle.TeamType team) =>
        string.Join(' ', battle.teamManager.Members(team).Select(static member => member.statueInfo.statueId));
}
