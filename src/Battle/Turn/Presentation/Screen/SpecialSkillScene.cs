using System.Collections;

namespace Qov.dtbattle;

/// <summary>A special skill is announced: nothing but its name lies over the field while the one who uses it takes his stand.</summary>
static class SpecialSkillScene
{
    public const string SceneName = "DTSpecialSkill";

    /// <summary>From its beginning until its scene has gone.</summary>
    public static bool IsShown { get; private set; }

    public static IEnumerator Run(BaseBattleUIManager hud, BattleUISpSkillEventCommad command)
    {
        var scenes = GameSceneSetManager.Instance;
        if (command.controlType == BattleUISpSkillCutSceneControl.End)
        {
            scenes.DeleteSceneSet(SceneName);
            yield break;
        }
        if (IsShown)
            yield break;
        IsShown = true;
        var before = hud.Mode;
        try
        {
            hud.SetShowMode(ShowMode.EraseAll);
            scenes.AddScene(SceneName, () =>
                Scenes.FindObject(nameof(DTSpecialSkillSceneControl))?.Get<DTSpecialSkillSceneControl>()?.Play(command));
            yield return Wait.While(() => scenes.HasSceneSet(SceneName), "a special skill's name");
        }
        finally
        {
            IsShown = false;
            if (hud.Exists())
                hud.SetShowMode(before);
        }
    }
}
