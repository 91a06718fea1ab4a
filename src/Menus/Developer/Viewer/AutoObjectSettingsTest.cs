/*
 * Builds a stage from authored settings in one coroutine that starts on the first frame. Load
 * brings in the common data, the map and the battle display, then the player, the others and the
 * effects, one after another. Create makes each character and hands the main one to a callback,
 * which puts the player into a team and switches the others on or off. ShowEffect collects its
 * copies in effectInstanceList, where OnFrame looks for those to play again.
 */
using System.Collections;
using GwSystem.GwIO;
using Qov;
using TeamType = Qov.TeamManager.TeamType;

namespace Viewer;

/// <summary>
/// A small stage that a scene's text sets up: a map, the one whom the player leads, others who stand about, and effects that go on and on.
/// </summary>
public partial class AutoObjectSettingsTest : Component
{
    public enum LoadMapType { DirectSceneMode, MapDirMode }

    const float FieldOfView = 25;

    /// <summary>One scene, or a map's.</summary>
    [Authored] public LoadMapType loadMapType = LoadMapType.MapDirMode;
    [Authored] public string mapSceneName = "", mapDirName = "";
    [Authored] public MapTimeType mapTime = MapTimeType.Day;
    [Authored] public bool enableCharacter = true, enableEffect = true;
    [Authored] public TemplateCreateInfo? playerInfo;
    [Authored] public List<TemplateCreateInfo> characterList = [], effectList = [];

    readonly List<SceneObject> effectInstanceList = [];

    protected override void OnFirstFrame() => Start(Load());

    IEnumerator Load()
    {
        yield return DeveloperStage.LoadCommon();
        // Only the name that belongs to the chosen type counts. If it is empty, no map is loaded
        // and the rest goes on without one.
        if (loadMapType == LoadMapType.MapDirMode && mapDirName != "")
            DeveloperStage.LoadMap(mapDirName, mapTime);
        else if (loadMapType == LoadMapType.DirectSceneMode && mapSceneName != "")
            Scenes.LoadNow(mapSceneName);
        Scenes.LoadNow("BattleUI");
        BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
        CameraManager.Instance.Open();
        // Without a player the stage still comes up, but no team is made here.
        if (playerInfo is not null)
            yield return Create(playerInfo, static player =>
            {
                // He has to be in the team before control can pass to one of its units.
                var team = TeamManager.Instance.CreateTeam(TeamType.MyTeam);
                team.AddManageCharacter(TeamUnitInfo.MemberType.Team, player.Handle);
                team.ChangeControllUnit(0, forceChange: true);
            });
        CameraManager.Instance.SetBattleCameraPosDefault();
        CameraManagerProxy.CurrentManager?.GetCameraComponent()?.Fov = FieldOfView;
        // The switch reaches only the main character of each entry, as Create calls back for no
        // other; it doesn't touch the player either.
        foreach (var info in characterList)
            yield return Create(info, character => character.Object.Active = enableCharacter);
        foreach (var info in effectList)
            ShowEffect(info);
        CommonUIManager.Instance.PushEvent(UIEventType.BattleUION);
    }

    static IEnumerator Create(TemplateCreateInfo info, Action<CharacterObject> created)
    {
        int statue = info.GetPersonalSituationId();
        yield return DeveloperStage.LoadStatue(statue);
        // The number picks the statue's settings, but the list of models is cut down to the
        // template. So "4000_0_ilvaro" loads statue 4000 and shows just that model.
        var settings = BattleBench.SettingsOf(statue).statueInfo!;
        settings.modelDataList = [info.template];
        // Whoever is created for the statue is made active and placed, but only the main character
        // goes on to the caller.
        StatueObjectManager.Instance.CreateStatueInstance(new(settings, CharacterSide.Player), character =>
        {
            character.Object.Active = true;
            if (info.posTargetObject is { } place)
            {
                character.Position = place.Position;
                character.Rotation = place.Rotation;
            }
            if (character.IsMainCharacter)
                created(character);
        });
    }

    void ShowEffect(TemplateCreateInfo info)
    {
        // The template is a file's name without its ending: "fire" looks for "fire.prefab" in that
        // folder. If nothing is found, or something other than a scene object, this effect is left
        // out and the others still come.
        if (ResourceManager.Instance.GetResources(ResourceConst.EffectResidentAssetBundleName,
            $"Assets/Resources/Common/Effect/{info.template}.prefab") is not SceneObject template)
            return;
        var effect = template.Copy();
        effect.Position = info.posTargetObject?.Position ?? default;
        effect.Active = enableEffect;
        effectInstanceList.Add(effect);
    }

    /// <summary>What has burnt down begins again.</summary>
    protected override void OnFrame()
    {
        // The list is empty until Load gets to the effects, so the first frames do nothing. An
        // effect without a particle system is passed over.
        foreach (var effect in effectInstanceList)
            if (effect.GetBelow<ParticleSystem>() is { IsAlive: false })
                effect.GetBelow<ParticleSystem>()!.Play();
    }
}

/// <summary>Something that a scene for developers makes a copy of, and where that stands.</summary>
[Authored]
public sealed partial class TemplateCreateInfo
{
    /// <summary>A model such as "4000_0_ilvaro", or an effect.</summary>
    public string template = "";
    /// <summary>
    /// Null leaves a character where it was created and puts an effect at the origin.
    /// </summary>
    public SceneObject? posTargetObject;

    /// <summary>The number that a model's name begins with; -1 without one.</summary>
    public int GetPersonalSituationId() => ResourceConst.GetStatuePersonalSituationId(template);
}
