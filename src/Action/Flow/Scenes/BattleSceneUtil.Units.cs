using System.Collections;
using GwSystem.GwIO;
using static Qov.ResourceConst;
using static Qov.SoundVoiceLimitGroup;

namespace Qov;

// Those who fight, made from what the server says of them.
public static partial class BattleSceneUtil
{
    /// <summary>Who may speak when many want to, by their places in the team.</summary>
    static readonly SoundVoiceLimitGroup[] playerVoices = [VLG_BATTLE_PLAYER1P, VLG_BATTLE_PLAYER2P, VLG_BATTLE_PLAYER3P],
        enemyVoices = [VLG_BATTLE_BOSS1, VLG_BATTLE_BOSS2, VLG_BATTLE_BOSS3];

    /// <summary>Whose minds lead a team.</summary>
    public enum AIIdSettingType
    {
        /// <summary>The one that plays for the player while he watches.</summary>
        Auto,

        /// <summary>Each statue's own, against a player; then against another team that fights by itself.</summary>
        PVP, PVPAIAuto,
    }

    static int AIIdOf(BaseStatueInfo statue, AIIdSettingType type) =>
        (type, StatueSettingTable.GetSettingParametor(statue.statueId)) switch
        {
            (AIIdSettingType.PVP, { } setting) => setting.pvpAiId,
            (AIIdSettingType.PVPAIAuto, { } setting) => setting.pvpAiAutoBattleAiId,
            _ => GameConst.TeamAutoAIId,
        };

    /// <summary>All statues whose files these need: themselves, and those whom they bring along.</summary>
    public static IEnumerable<int> GetUnitStatueList(IEnumerable<BaseStatueInfo?> statueInfoList) => StatueFiles.Of(statueInfoList);

    /// <summary>Fetches what isn't on this device yet.</summary>
    public static void Download(IEnumerable<string> scenes, IEnumerable<int> statues)
    {
        var files = scenes.Select(ArchiveOf).ToList();
        foreach (int statue in statues)
        {
            files.AddRange(ResourceConst.GetStatueAssetNameList(statue, LoadStatueResourceType.Battle, BattleType.Battle));
            files.Add(ResourceConst.GetStatueSoundCPKName(statue) + ResourceConst.CpkExtensionName);
        }
        ResourceUtility.Instance.DownloadFile(files.FindAll(static file =>
            AssetVersionManager.Instance.CheckNewVersion(file, out _) == AssetVersionManager.CHECK_STATUS.NOT_LOCAL_DATA));
    }

    public static string ArchiveOf(string scene) => scene.ToLowerInvariant() + ".bytes";

    /// <summary>All at once; done when the last one is there.</summary>
    public static IEnumerator LoadStatues(IEnumerable<int> statues)
    {
        var loads = statues.Select(static statue => StatueObjectManager.Instance.LoadStatue(statue, LoadStatueResourceType.Battle));
        foreach (var load in loads.Select(CommonUIManager.Instance.StartStepRoutine).ToList())
            yield return load;
    }

    /// <summary>Everybody of a saved team who can be in play, and the leader's assist.</summary>
    public static void CreateTeam(TeamInfo? teamInfo, UserInfoMini? supportUserInfo, TeamController teamController, CharacterSide side,
        AIIdSettingType aiIdSettingType, AbilityInfo? tarotAbilityInfo)
    {
        if (teamInfo?.teamOrder is null)
            return;
        teamController.Clear();
        var support = supportUserInfo is { followStatus: FollowStatus.FollowEach } ? supportUserInfo.statueInfo?.leaderAbilityInfo : null;
        var leader = teamInfo.GetStatueSetting(TeamStatueRole.Leader);
        var voices = side == CharacterSide.Player ? playerVoices : enemyVoices;
        foreach (var (role, member) in teamInfo.Places)
            if (member.statueInfo is { IsValid: true } statue)
                Create(new(statue, side)
                {
                    mindList = member.equipMindList,
                    linkList = teamInfo.vemoLinkList,
                    mindLinkList = member.mindLinkList,
                    assistStatueList = member.assistStatueList,
                    leaderAbility = leader?.statueInfo?.leaderAbilityInfo,
                    supportAbility = support,
                    tarotAbility = tarotAbilityInfo,
                    aiId = AIIdOf(statue, aiIdSettingType),
                    statueCueSheetKey = new(statue.personalSituationId, voices[EnumUtil.TeamStatuePositionRoleToArrayIdx(role)]),
                }, TeamUnitInfo.MemberType.Team, teamController);
        CreateAssistStatue(leader?.GetLeaderAssistStatue(), teamController, side, tarotAbilityInfo);
    }

    /// <summary>He waits until he is called. Without a skill to help with there is none.</summary>
    public static CharacterObject? CreateAssistStatue(StatueInfo? assist, TeamController? teamController, CharacterSide side,
        AbilityInfo? tarotAbilityInfo = null, CharacterAttribute attribute = CharacterAttribute.None)
    {
        if (assist is not { IsValid: true, assistSkillInfo.IsValid: true })
            return null;
        return Create(new(assist, side)
        {
            tarotAbility = tarotAbilityInfo,
            attribute = CharacterAttribute.Assist | attribute,
            aiId = 0,
            statueCueSheetKey = new(assist.personalSituationId, side == CharacterSide.Player ? VLG_BATTLE_SUPPORT : VLG_BATTLE_BOSS_SUP),
        }, TeamUnitInfo.MemberType.Assist, teamController);
    }

    public static void CreateSupportUser(UserInfoMini? supportUserInfo, TeamController teamController, AbilityInfo? tarotAbilityInfo)
    {
        if (supportUserInfo?.statueInfo is { IsValid: true } statue)
            Create(new(statue, CharacterSide.Player)
            {
                tarotAbility = tarotAbilityInfo,
                attribute = CharacterAttribute.Support,
                supportSkillId = SkillInfo.SkillIdStrToSkillId(supportUserInfo.supportSkillId),
                aiId = 0,
                statueCueSheetKey = new(statue.personalSituationId, VLG_BATTLE_SUPPORT),
            }, TeamUnitInfo.MemberType.Support, teamController);
    }

    /// <summary>Members stand there at once, the others stay hidden. A paired figure belongs to nobody's list.</summary>
    static CharacterObject? Create(CharacterEntry entry, TeamUnitInfo.MemberType memberType, TeamController? teamController)
    {
        CharacterObject? main = null;
        StatueObjectManager.Instance.CreateStatueInstance(entry, character =>
        {
            character.Object.SetParent(GameSceneManager.Instance.GetSceneRootGameObject("Manager", GameConst.CharacterRootName));
            character.Object.Active = memberType == TeamUnitInfo.MemberType.Team;
            if (!character.IsMainCharacter)
                return;
            main = character;
            teamController?.AddManageCharacter(memberType, character.Handle);
        });
        return main;
    }

    /// <summary>So many gauges has the rush mode.</summary>
    public static void SetupKivakiGauge(IEnumerable<BaseStatueInfo?> statueInfoList) =>
        BattleManager.Instance.kivakiModeManager.KivakiGaugeCountMax =
            statueInfoList.Sum(static statue => statue is { IsValid: true } ? statue.kivGauge : 0);
}
