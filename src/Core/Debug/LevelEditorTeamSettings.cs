namespace GwSystem.GwEditor;

/// <summary>How a member of the team is set in the preview of a level.</summary>
public record LevelEditorTeamSettings
{
    public int level;

    public void Set(LevelEditorTeamSettings other) => level = other.level;

    public static bool EqualCheck(LevelEditorTeamSettings a, LevelEditorTeamSettings b) => a.level == b.level;
}
