namespace Qov.Server;

/// <summary>What a team's score must reach for a grade.</summary>
public sealed class TeamGrade
{
    [Plain] public string rank = "";
    public int passingScore;
}
