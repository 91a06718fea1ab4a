namespace Qov.dtbattle;

/// <summary>What a judge belongs to: those of an area go with it.</summary>
public enum AffectType { Stage, Area }

/// <summary>The list that a judge sits in.</summary>
public enum JudgeType { Success, Failed }

/// <summary>One condition under which a battle is won or lost.</summary>
public abstract class IBattleJudge
{
    public AffectType affectType { get; set; }

    public virtual bool Judge() => true;
    public virtual void NextTurn() { }

    /// <summary>The kill that met it may be drawn out into the reversal's finishing stage.</summary>
    public virtual bool IsReversalOverkillJudge() => false;

    /// <summary>The battle ends now, whatever else is going on.</summary>
    public virtual bool IsForceEnd() => false;

    public virtual void Continue(JudgeType judgeType) { }
}

/// <summary>Met after a number of turns.</summary>
public sealed class BattleJudgeCheckTurn : IBattleJudge
{
    readonly BattleManager battle;
    readonly int checkTurn;

    public BattleJudgeCheckTurn(BattleManager battle, int checkTurn)
    {
        this.battle = battle;
        this.checkTurn = checkTurn;
        TellRest();
    }

    public int totalTurn { get; private set; }

    public void Load(int turn) => totalTurn = turn;

    public override bool Judge() => totalTurn >= checkTurn;
    public override bool IsForceEnd() => Judge();

    public override void NextTurn()
    {
        totalTurn++;
        TellRest();
    }

    public override void Continue(JudgeType judgeType)
    {
        if (judgeType != JudgeType.Failed)
            return;
        totalTurn = 0;
        TellRest();
    }

    internal void TellRest() => battle.battleLogManager.AddLog(BattleLogType.RestTurn, checkTurn - totalTurn);
}

/// <summary>Met once all of these are defeated.</summary>
public sealed class BattleJudgeKillEnemy(BattleManager battle, IEnumerable<ObjectHandle> watched) : IBattleJudge
{
    readonly List<ObjectHandle> checkCharacterList = [.. watched];

    public override bool Judge()
    {
        foreach (var handle in checkCharacterList)
            if (battle.GetCharacter(handle) is { IsDead: false })
                return false;
        return true;
    }

    public override bool IsReversalOverkillJudge()
    {
        foreach (var handle in checkCharacterList)
            if (battle.teamManager.GetTeamCharacterInfo(handle) is { attribute: InTeamAttribute.Boss }
                && battle.GetCharacter(handle) is { IsDead: true })
                return true;
        return false;
    }
}
