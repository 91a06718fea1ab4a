/*
 * Builds the state of an area: clears what the last one left, fills the team lists, waits for the
 * figures, then makes the characters and registers the judges. OnSceneLoadCallback is a coroutine
 * that passes each member to Create, which makes the character and, except for assists, enters him
 * in the action gauge. The player's characters are made once and carried through the areas, while
 * the enemies are replaced each time. For a stored battle, LoadManagers and UpdateConditions put
 * the saved state on top, so they need the characters to exist already.
 */
using System.Collections;

namespace Qov.dtbattle;

public partial class BattleManager
{
    /// <summary>Sets an area up once its scenes are there: its enemies and judges anew, the player's team the first time.</summary>
    IEnumerator OnSceneLoadCallback()
    {
        // The scene controller raises this count only after the area is set up. A battle restored
        // at area index 2 therefore still counts as first, and gets its player team made here.
        bool isFirst = battleSceneController.sceneLoadCount == 0;
        int area = battleSceneController.currentAreaIdx;
        // The old enemies are released while the team list still holds their handles; ClearTeam
        // below would lose them.
        foreach (var member in teamManager.Members(TeamType.Enemy))
        {
            characterManager.DisposeCharacter(member.handle);
            actionGaugeManager.UnRegistGaugeMember(member.handle);
            foreach (var handle in (ObjectHandle[])[member.handle, member.subHandle])
                if (handle.Valid)
                    Show(CharacterProxyEventType.DisposeCharacter, new BattleCharacterBaseCommand { handle = handle });
        }
        battleJudgeManager.AreaClear();
        battleState = BattleState.Normal;
        chainManager.Clear();
        timeActionManager.Reset();
        updateCommonValue = default;
        TargetHandle = default;
        ShowHud(BattleUIEventType.ResetAreaStart);

        if (isFirst)
        {
            teamManager.ClearTeam(TeamType.Player);
            data.CreateTeamInfoList(teamManager);
        }
        teamManager.ClearTeam(TeamType.Enemy);
        data.CreateEnemyTeamInfoList(area, teamManager);
        battleLogManager.AreaReset();
        // The figures are loaded from the team lists just filled, so this wait comes after them
        // and before any character is made.
        if (battleSceneController.OnStatueLoad(isFirst) is { } statues)
            yield return statues;

        if (isFirst)
        {
            ReadyRules.Prepare();
            data.RegistStageJudges(this);
            var leader = teamManager.GetTeamInfo(TeamType.Player)
                .GetTeamCharacterInfo(InTeamAttribute.Leader)?.statueInfo.dtLeaderAbilityInfo;
            var support = data.SupportUserInfo is { followStatus: FollowStatus.FollowEach, statueInfo: { } statue }
                ? statue.dtLeaderAbilityInfo : null;
            // Assists get neither leader ability, but share the tarot, sally and correction
            // values.
            foreach (var member in teamManager.Members(TeamType.Player, includeAssist: true))
                Create(member, new(member.statueInfo)
                {
                    leaderAbilityInfo = member.attribute == InTeamAttribute.Assist ? null : leader,
                    supportLeaderAbilityInfo = member.attribute == InTeamAttribute.Assist ? null : support,
                    tarotAbilityInfo = data.tarotAbilityInfo,
                    sallyAbilityInfoList = data.sallyAbilityInfoList,
                    correctionParameter = data.CharaCorrectionParameter,
                });
        }
        // Only the boss takes over stored raid health; other enemies get -1, as does the boss when
        // there is no raid information.
        var boss = data.raidBossInfo;
        foreach (var member in teamManager.Members(TeamType.Enemy, includeAssist: true))
            Create(member, new(member.statueInfo)
            {
                currentHp = member.attribute == InTeamAttribute.Boss ? boss?.hp ?? -1 : -1,
                maxHp = member.attribute == InTeamAttribute.Boss ? boss?.maxHp ?? -1 : -1,
            });
        // Both teams get it in each area, null included, because the player's characters outlive
        // the area.
        var air = data.GetStageInfo()?.GetVorlanEffectInfo(area)?.abilityInfo;
        foreach (var member in teamManager.Members(includeAssist: true))
            GetCharacter(member.handle)?.Status.ApplyVorlanEffect(air);
        characterManager.EraceAllBuffChangeArea();
        data.SetCharacterBattleSettings(this);
        SetAutoMode(autoMode);
        data.RegistAreaJudges(this, area);
        ShowAllCharacter(show: false);
    }

    void Create(TeamCharacterInfo member, CharacterSetup setup)
    {
        // The enemy's own id goes before the one in the statue's setting.
        string? aiId = member.enemyInfo?.AiId ?? member.statueSetting?.AiId;
        var character = characterManager.CreateCharacter(member.handle, setup with
        {
            equipMindList = member.statueSetting?.equipMindList ?? [],
            assistStatueList = member.statueSetting?.assistStatueList ?? [],
            aiId = CheckAiID(aiId),
        });
        character.PairHandle = member.subHandle;
        if (member.attribute == InTeamAttribute.Assist)
            return; // never has a turn of its own
        if (member.teamType == TeamType.Enemy)
            character.RunAi();
        // A member without enemy information, such as a player's, registers with false.
        actionGaugeManager.RegistGaugeMember(member.handle, member.enemyInfo is { fastStrike: true });
    }

    /// <summary>Who has no AI of his own is played as the player's statues are in auto mode.</summary>
    string CheckAiID(string? aiId)
    {
        if (!string.IsNullOrEmpty(aiId))
            return aiId;
        return BattleMode == BattleMode.PVP ? GameConst.DT_BATTLE_AUTO_PLAYER_ARENA_AIID : GameConst.DT_BATTLE_AUTO_PLAY_AIID;
    }

    /// <summary>Goes on with the time actions and the reversal of a stored battle.</summary>
    internal void LoadManagers(DTBattleBackup saved, Func<ObjectHandle, ObjectHandle> translate)
    {
        // The saved managers replace this battle's own, and must point to this battle before
        // LoadInit translates their handles.
        reversalManager = saved.reversalManager;
        timeStopManager = saved.timeStopManager;
        timeSkipManager = saved.timeSkipManager;
        reversalManager.battle = timeStopManager.battle = timeSkipManager.battle = this;
        reversalManager.LoadInit(translate);
        timeStopManager.LoadInit(translate);
        timeSkipManager.LoadInit(translate);
        timeActionManager.Update();
        // Setting up the area left the state at Normal, so a running or reserved overkill has to
        // be restored here.
        if (reversalManager.overKill || reversalManager.OverKillReservation)
            battleState = BattleState.OverKill;
    }

    /// <summary>Asks for all conditions as in the middle of a battle, not at its beginning.</summary>
    internal void UpdateConditions()
    {
        // The battle's information is renewed first, then the characters' affects are updated with
        // buffs left out.
        UpdateBattleInfo();
        characterManager.UpdateCharacterAffect(updateBuff: false);
    }
}
