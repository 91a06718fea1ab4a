using Qov.Server;

namespace Qov.dtbattle.Bench;

partial class SensiblePlayer
{
    const int Tries = 40;

    /// <summary>So far beyond his level he dares: with it he wins nine first tries of ten, and a boss four times of five.</summary>
    const double Courage = 2.6;

    /// <summary>By hand whoever steps aside wins with whole trees against so many more levels: "hand STAGE 10 -18".</summary>
    const double GrownByHand = 1.4;

    readonly HashSet<string> cleared = [], mastered = [], unlocked = [], tried = [];
    readonly Dictionary<string, int> clears = [], lostToday = [];

    /// <summary>Of the strongest three, as they are tonight: who has just come may be stronger one day.</summary>
    int TeamLevel => (int)statues.OrderByDescending(static statue => statue.hp + statue.atk + statue.def)
        .DistinctBy(static statue => statue.charaTypeId).Take(3).Average(static statue => statue.level);

    /// <summary>The story, then what lies beside it, then what is still without its stars, then what pays best.</summary>
    void Quests()
    {
        const int often = 6;
        for (int round = 1; secondsLeft > 0; round++)
        {
            Look();
            var open = OpenStages().Where(stage => lostToday.GetValueOrDefault(stage.stageId) < 2 && Dares(stage) && Unlock(stage))
                .ToList();
            var next = open.Where(stage => !cleared.Contains(stage.stageId)).OrderBy(Turn).FirstOrDefault()
                ?? open.Find(stage => !mastered.Contains(stage.stageId) && clears.GetValueOrDefault(stage.stageId) < 3)
                ?? open.Where(stage => !IsByHand(stage)).MaxBy(Pay);
            if (next is null || user.staminaPt < next.useStamina && !Drink())
                return;
            if (next.startConditionList.Count > 0)
                Feed(); // whoever has to come along may be the weakest, and the stage says so
            if (!Win(next))
                lostToday[next.stageId] = lostToday.GetValueOrDefault(next.stageId) + 1;
            FightGuest();
            if (round % often == 0)
                Grow();
        }
    }

    bool Drink() => Has(Tea) > 0 && server.Does(new RecoverStaminaRequest { payType = PayType.Item });

    /// <summary>The story comes first.</summary>
    int Turn(Stage stage) =>
        server.World.Chapter(stage.chapterId) is { category: 1, stageType: BattleType.DTBattle } ? 0 : stage.stageDifficulty;

    /// <summary>A stage says what a team needs that was only levelled; his wears minds and has grown on its trees.</summary>
    bool Dares(Stage stage) => stage.stageDifficulty <= TeamLevel * Courage + 2;

    static double Pay(Stage stage)
    {
        int gold = stage.always.Where(static reward => reward.dataId == "20").Sum(static reward => reward.count);
        return (stage.levelExp + gold / 10.0) / stage.useStamina;
    }

    bool IsByHand(Stage stage) => server.World.Chapter(stage.chapterId).stageType == BattleType.Battle;

    IEnumerable<Stage> OpenStages()
    {
        var chapters = server.World.Chapters;
        foreach (var chapter in chapters.Where(static chapter => !chapter.isHidden))
        {
            var before = chapters.TakeWhile(other => other != chapter)
                .LastOrDefault(other => other.category == chapter.category && other.stageType == chapter.stageType);
            if (before is not null && !cleared.Contains(server.World.StagesOf(before.chapterId).Last().stageId))
                continue;
            foreach (var stage in server.World.StagesOf(chapter.chapterId))
            {
                yield return stage;
                if (!cleared.Contains(stage.stageId))
                    break;
            }
        }
    }

    bool Unlock(Stage stage)
    {
        var chapter = server.World.Chapter(stage.chapterId);
        return Opens(chapter.startConditionItemList, new() { chapterId = chapter.chapterId })
            && Opens(stage.startConditionItemList, new() { stageId = stage.stageId });

        bool Opens(List<StartConditionItemInfo> price, VorlanUnlockRequest door)
        {
            if (price.Count == 0 || unlocked.Contains(door.chapterId + door.stageId))
                return true;
            if (price.Exists(item => Has(item.itemId) < item.count) || !server.Does(door))
                return false;
            Look();
            return unlocked.Add(door.chapterId + door.stageId);
        }
    }

    bool Win(Stage stage)
    {
        int team = IsByHand(stage) ? 6 : 1;
        Form(stage, team);
        var start = server.Ask(new VorlanStartRequest { stageId = stage.stageId, teamNo = team, supportId = PlayServer.Friend });
        if (start.status != ResponseParameterCode.Status.E_OK)
        {
            lostToday[stage.stageId] = int.MaxValue / 2;
            return false;
        }
        battles++;
        var end = Fight(stage, start);
        var reply = server.Ask(new VorlanEndRequest
        {
            stageId = stage.stageId, result = end.IsWon ? 0 : 1, starClearList = end.Missions, dtDropList = end.Drops,
            eventRankingSendInfo = new() { turn = end.Turns, maxDamage = end.BestHit, totalDamage = end.Damage },
        });
        if (!end.IsWon)
        {
            lost++;
            return false;
        }
        clears[stage.stageId] = clears.GetValueOrDefault(stage.stageId) + 1;
        if (cleared.Add(stage.stageId))
            diary.Saw(stage.stageId);
        if (reply.starRewardList is { } all && all.itemList.Count + all.mindList.Count + all.statueList.Count > 0)
            mastered.Add(stage.stageId);
        return true;
    }

    /// <summary>What is fought by hand takes too long to be played here: whoever is as far as the enemies wins, trees counted.</summary>
    Outcome Fight(Stage stage, VorlanStartResponse start)
    {
        if (IsByHand(stage))
        {
            secondsLeft -= SecondsByHand + SecondsAround;
            string missions = string.Join(',', stage.missions.Select(static mission => mission.NumberIn(BattleType.Battle)));
            return new(TeamLevel * GrownByHand >= stage.stageDifficulty, Turns: 0, LifeLeft: 1, Fallen: 0, missions, LongestChain: 0);
        }
        if (tried.Add(stage.stageId))
            diary.Tried(stage.stageId, start.teamInfo!, Odds.Of(Tries, seed => Outcome.Of(start, seed)), start);
        var end = Outcome.Of(start, start.seed);
        secondsLeft -= end.Turns * SecondsATurn + SecondsAround;
        return end;
    }

    /// <summary>The best who may go in.</summary>
    void Form(Stage stage, int team)
    {
        server.Ask(new AutoFomationRequest { teamNum = team, changePlan = AutChangePlan.TotalPower });
        if (stage.startConditionList.Count == 0 && stage.useStatueCount == 0)
        {
            Help(team);
            return;
        }
        var best = statues.OrderByDescending(static statue => statue.hp + statue.atk + statue.def)
            .DistinctBy(static statue => statue.charaTypeId);
        foreach (var condition in stage.startConditionList.Where(static condition => condition.type == StartConditionType.StatueID))
            best = condition.optionType == 1
                ? best.OrderByDescending(statue => BaseStatueInfo.IsSameFigure(statue.statueId, condition.value))
                : best.Where(statue => !BaseStatueInfo.IsSameFigure(statue.statueId, condition.value));
        var own = best.Take(stage.useStatueCount > 0 ? stage.useStatueCount : 3).Select(static statue => statue.statueuId).ToList();
        server.Ask(new SetTeamRequest
        {
            teamNum = team, mainFlg = 1, leaderstatueuId = own[0], memberLeftStatueuId = own.ElementAtOrDefault(1),
            memberRightStatueuId = own.ElementAtOrDefault(2),
        });
        Help(team);
    }
}
