/*
 * Runs a battle into which characters can be brought and from which they can be taken while it
 * goes on. StartSimulate has to be done first, since it loads the map and the display and makes
 * the two teams. CreateCharacter then loads a statue, places what is created and adds the main
 * character to its team; DeleteCharacter takes it out, disposes of it and unloads its data once
 * neither team needs them. The state they share is the teams in TeamManager, and both end by
 * telling the display through UpdateUI.
 */
using System.Collections;
using Qov;
using static Qov.BattleManager;
using BattleMode = Qov.BattleManager.BattleMode;
using TeamType = Qov.TeamManager.TeamType;
using static Qov.SoundVoiceLimitGroup;

namespace Viewer;

/// <summary>An action battle on any map, for whoever tries statues: they come and go on either side.</summary>
public partial class BattleSimulatorController : Component
{
    /// <summary>Scenes: the map's first word, and an area of it if one is wanted.</summary>
    [Authored] public string mapName = "map_hall", areaName = "";

    /// <summary>Where the two sides begin.</summary>
    [Authored] public string myTeamStartPivotName = "myTeamStart", enemyTeamStartPivotName = "enemyTeamStart";

    [Authored] public MapTimeType mapTime = MapTimeType.Day;

    /// <summary>Somebody to come, with all that he has.</summary>
    public sealed record CreateStatueSettings
    {
        public StatueInfo? statueInfo { get; init; }
        public AbilityInfo? leaderAbilityInfo { get; init; }
        public IReadOnlyList<VemoLinkInfo> vemoLinkInfoList { get; init; } = [];
        public IReadOnlyList<EquipMindInfo> mindInfoList { get; init; } = [];
        public IReadOnlyList<MindLinkInfo> mindLinkInfo { get; init; } = [];
        public IReadOnlyList<AssistStatueEquipInfo> assistStatueList { get; init; } = [];
    }

    /// <summary>
    /// Null if there is no such team; Create then brings nobody, and HasPersonalIdInTeam finds
    /// nobody.
    /// </summary>
    static TeamController? TeamOf(bool isMine) => TeamManager.Instance.GetTeam(isMine ? TeamType.MyTeam : TeamType.EnemyTeam);

    /// <summary>The map, the display and two empty teams. The battle stands still until its mode is changed.</summary>
    public Routine StartSimulate(BattleMode battleMode) => Start(Open(battleMode));

    IEnumerator Open(BattleMode battleMode)
    {
        // This also waits while there is no LoadingManager at all: the pattern fails only for one
        // that exists and isn't loading.
        yield return Wait.While(static () => LoadingManager.Instance is not { IsLoading: false }, "another load");
        DeveloperStage.LoadMap(mapName, mapTime);
        if (areaName != "")
            Scenes.LoadNow(areaName);
        Scenes.LoadNow(battleMode == BattleMode.PVP ? "VSBattleUI" : "BattleUI");
        TeamManager.Instance.CreateTeam(TeamType.MyTeam, static () => new VorlanTeamController(isControlTeam: true)).Clear();
        TeamManager.Instance.CreateTeam(TeamType.EnemyTeam, static () => new VorlanTeamController(isControlTeam: false)).Clear();
        GameSoundUtil.SetupBattleSoundCue();
        CommonUIManager.Instance.PushEvent(UIEventType.BattleUION);
        // Place reads this mode to decide whether an enemy is active, so it has to be set before
        // characters are created.
        BattleManager.Instance.battleMode = battleMode;
        BattleManager.Instance.ChangeMode(Mode.Load);
    }

    /// <param name="aiId">How he thinks.</param>
    /// <param name="created">Gets him; nobody comes if he can't be shown.</param>
    public Routine CreateCharacter(CreateStatueSettings settings, int aiId, bool isMyTeam, Action<CharacterObject>? created = null) =>
        Start(Create(settings, aiId, isMyTeam, created));

    IEnumerator Create(CreateStatueSettings settings, int aiId, bool isMyTeam, Action<CharacterObject>? created)
    {
        // Without a statue or a team it ends before anything is loaded, and created isn't called.
        if (settings.statueInfo is not { } statue || TeamOf(isMyTeam) is not { } team)
            yield break;
        yield return DeveloperStage.LoadStatue(statue.personalSituationId);
        var side = isMyTeam ? CharacterSide.Player : CharacterSide.Enemy;
        var entry = new CharacterEntry(statue, side)
        {
            mindList = settings.mindInfoList,
            linkList = settings.vemoLinkInfoList,
            mindLinkList = settings.mindLinkInfo,
            assistStatueList = settings.assistStatueList,
            leaderAbility = settings.leaderAbilityInfo,
            aiId = aiId,
            statueCueSheetKey = new(statue.personalSituationId, isMyTeam ? VLG_BATTLE_PLAYER1P : VLG_BATTLE_ENEMY),
        };
        // Set by the callback below and read straight after the call, so this relies on the
        // callback having run by the time CreateStatueInstance returns. If it stays null, no
        // assist comes and created isn't called.
        CharacterObject? main = null;
        StatueObjectManager.Instance.CreateStatueInstance(entry, character =>
        {
            // Everybody created for the statue is placed, but only the main character becomes a
            // member of the team.
            Place(character, isMyTeam);
            if (!character.IsMainCharacter)
                return;
            main = character;
            team.AddManageCharacter(TeamUnitInfo.MemberType.Team, character.Handle);
        });
        // The new one is already counted here, so 1 means that he is the team's first. Only the
        // first entry of his assist list is used, and the assists of those who come after him are
        // not created.
        if (main is not null && team.GetTeamMemberNum() == 1 && settings.assistStatueList.FirstOrDefault() is { } assist)
        {
            yield return DeveloperStage.LoadStatue(assist.personalSituationId);
            BattleSceneUtil.CreateAssistStatue(assist, team, side);
        }
        UpdateUI();
        // Called last, when the team, the assist and the display already know of him.
        if (main is not null)
            created?.Invoke(main);
    }

    /// <summary>Enemies stand there at once; of the player's own only the one whom he leads.</summary>
    void Place(CharacterObject character, bool isMyTeam)
    {
        character.Object.SetParent(GameSceneManager.Instance.GetSceneRootGameObject("Manager", GameConst.CharacterRootName));
        // Only in Vorlan mode are enemies active from the start; in the other modes both sides
        // begin inactive.
        character.Object.Active = !isMyTeam && BattleManager.Instance.battleMode == BattleMode.Vorlan;
        // Without a pivot of that name he stays where he was created, but parent and activity are
        // already set.
        if (Scenes.FindObject(isMyTeam ? myTeamStartPivotName : enemyTeamStartPivotName) is not { } pivot)
            return;
        character.Position = pivot.Position;
        character.Rotation = pivot.Rotation;
    }

    /// <summary>The last one takes his assist with him.</summary>
    public static void DeleteCharacter(CharacterObject character, TeamController team)
    {
        // Asked before the removal, while the one who leaves still counts: 1 means that nobody
        // stays for whom the assist would be needed.
        if (team.GetTeamMemberNum() == 1 && team.GetUnitCharacter(TeamController.AssistSlotIdx) is { } assist)
            DeleteTeamMember(TeamUnitInfo.MemberType.Assist, assist, team);
        DeleteTeamMember(TeamUnitInfo.MemberType.Team, character, team);
        UpdateUI();
    }

    public static void DeleteTeamMember(TeamUnitInfo.MemberType memberType, CharacterObject character, TeamController team)
    {
        // Read first, because it is needed below, when the character has been disposed of.
        int person = character.PersonalIdValue;
        team.RemoveManageCharacter(memberType, character.Handle);
        // The pair is a character with a handle of its own and has to be disposed of separately.
        if (character.PairCharacter is { } pair)
            StatueObjectManager.Instance.DisposeStatueInstance(pair.Handle);
        StatueObjectManager.Instance.DisposeStatueInstance(character.Handle);
        // Asked after the removal, so that the one who leaves isn't found. If person 4000 stands
        // on both sides, taking away the first keeps the data for the second; taking away the
        // second unloads them.
        if (!HasPersonalIdInTeam(TeamOf(isMine: true), person) && !HasPersonalIdInTeam(TeamOf(isMine: false), person))
            DeveloperStage.UnloadStatue(person);
    }

    public static bool HasPersonalIdInTeam(TeamController? team, int personalId)
    {
        bool isThere = false;
        // The visit goes through the whole team, so the result is gathered with |=; a plain
        // assignment would let a later member wipe out an earlier match. A null team leaves it
        // false.
        team?.ExecAllTeamMember(member => isThere |= member.PersonalIdValue == personalId);
        return isThere;
    }

    /// <summary>The display shows who is there now.</summary>
    public static void UpdateUI()
    {
        // The player's side is always refreshed, the enemies' only in vsMode.
        Show(TeamOf(isMine: true));
        if (BattleManager.Instance.vsMode)
            Show(TeamOf(isMine: false));

        // The event goes out even without a team, then with null as the character.
        static void Show(TeamController? team) =>
            BattleManager.Instance.PushEvent(BattleEventType.UnitChangeTrigger, team?.GetCurrentTeamControllerCharacter(), 0, 1);
    }
}
