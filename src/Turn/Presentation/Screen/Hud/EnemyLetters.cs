namespace Qov.dtbattle;

static class EnemyLetters
{
    /// <summary>The letter of an enemy's place in his team; bosses have a crown, and whoever fights for the player is there once.</summary>
    public static void ShowLetter(this TeamCharacterInfo member, List<SceneObject> letters)
    {
        int place = member is { teamType: TeamType.Enemy, attribute: not InTeamAttribute.Boss }
            ? member.TeamCharacterState.PositionIdxInTeam : -1;
        for (int i = 0; i < letters.Count; i++)
            letters[i].Active = i == place;
    }
}
