/*
 * Moves play from one unit of the team to another. Members go through ChangeControllUnit, support
 * and assist through ChangeUsableTeamUnit, and both ways end in ChangeUnit, which hides everybody,
 * puts the new one where the last one stood and hands over AI, pad and camera. useCharaIdx is set
 * only for members, so it still names the member whose turn it is while useTeamUnitInfo names
 * somebody who was called in. BattleEventCallback turns battle events into these same calls.
 */
using static Qov.BattleManager;

namespace Qov;

// Who is in play.
public partial class TeamController
{
    public bool IsEnableChangeUnit(int slotIdx, bool forceChange)
    {
        if (GetTeamUnitInfo(slotIdx) is not { Character: not null } unit)
            return false;
        // Force passes over death and the interval lock, but not over a missing character, which
        // is refused above.
        return forceChange || (!unit.IsDead && !unit.IsIntervalLock);
    }

    /// <summary>Puts a member into play where the other one stands. Support and assist have their own way.</summary>
    public bool ChangeControllUnit(int slotIdx, bool forceChange)
    {
        // The range is checked here as well, because GetTeamUnitInfo also knows SupportSlotIdx and
        // AssistSlotIdx: 99 could pass IsEnableChangeUnit, but is no index into manageUnitList.
        if (slotIdx < 0 || slotIdx >= manageUnitList.Count || !IsEnableChangeUnit(slotIdx, forceChange))
            return false;
        useCharaIdx = slotIdx;
        ChangeUnit(manageUnitList[slotIdx], setPad: true);
        UpdateUISlotIdx();
        int isForced = forceChange ? 1 : 0;
        BattleManager.Instance.PushEvent(BattleEventType.UnitChangeTriggerForUI, GetControllerCharacter(), useCharaIdx, isForced);
        return true;
    }

    /// <summary>The next living member, the first one after the last.</summary>
    public void ChangeNextControlUnit()
    {
        // Begins behind the one in play and ends with himself: from slot 2 of three it tries 0, 1,
        // 2. The dead and the locked are passed over, and an empty team never gets to the modulo.
        for (int i = 1; i <= manageUnitList.Count; i++)
        {
            int next = (useCharaIdx + i) % manageUnitList.Count;
            if (!IsEnableChangeUnit(next, forceChange: false))
                continue;
            ChangeControllUnit(next, forceChange: false);
            return;
        }
    }

    /// <summary>
    /// Brings the member back after somebody was called in, since useCharaIdx was left alone. If he
    /// is dead or locked, nothing changes.
    /// </summary>
    public void ResetCurrentControlUnit() => ChangeControllUnit(useCharaIdx, forceChange: false);

    /// <param name="setPad">The player leads him; who is called in acts alone.</param>
    public void ChangeUnit(TeamUnitInfo? teamUnitInfo, bool setPad)
    {
        if (teamUnitInfo?.Character is not { } next)
            return;
        ExecAllTeamMember(static character => SetActive(character, false));
        var before = useTeamUnitInfo;
        var last = before?.Character;
        useTeamUnitInfo = teamUnitInfo;
        // Only a change from member to member locks the one who leaves. Calling somebody in sets
        // no lock, so the member can come back right after.
        if (before?.memberType == TeamUnitInfo.MemberType.Team && teamUnitInfo.memberType == TeamUnitInfo.MemberType.Team)
        {
            before.SetInteralLock();
            teamUnitInfo.ResetIntervalTime(); // after the lock: both may be the same one
        }
        // At the first entry there is no last one, and the new one stays where he is.
        if (last is not null)
        {
            last.RunAI(false);
            next.Position = last.Position;
            next.Rotation = last.Rotation;
        }
        SetActive(next, true);
        // Must come after the last one's AI was stopped: both may be the same character, and he
        // would be left without it.
        next.RunAI(!isControlTeam || BattleManager.Instance.AutoMode);
        if (last is not null)
            Tell(last, ObjectMessage.Type.EndUnderPlayerContorl);
        Tell(next, ObjectMessage.Type.BeginUnderPlayerControl, last);
        if (isControlTeam)
            Lead(next, setPad);
    }

    static void Tell(CharacterObject character, ObjectMessage.Type type, CharacterObject? last = null)
    {
        // A pair is two objects led as one, so the partner hears the same message.
        ObjectMessage.SendMessage(type, character.Object, last);
        if (character.PairCharacter is { } pair)
            ObjectMessage.SendMessage(type, pair.Object, last);
    }

    static void Lead(CharacterObject character, bool setPad)
    {
        CameraManagerProxy.CurrentManager?.SetQovCameraTarget(character.Object);
        if (setPad)
            GamePlayPadManager.Instance.ManagePad(character.Pad, character.PairCharacter?.Pad);
        else
            GamePlayPadManager.Instance.ManagePad();
    }

    static void SetActive(CharacterObject character, bool active)
    {
        character.Object.Active = active;
        character.PairCharacter?.Object.Active = active;
    }

    void UpdateUISlotIdx()
    {
        uiSlotList.Clear();
        uiSlotList.Add(useCharaIdx);
        // Two passes, the living and then the dead, each in slot order. With slot 1 in play and
        // slot 0 dead, three members give 1, 2, 0.
        foreach (bool isDead in (ReadOnlySpan<bool>)[false, true])
            for (int i = 0; i < manageUnitList.Count; i++)
                if (i != useCharaIdx && manageUnitList[i].IsDead == isDead)
                    uiSlotList.Add(i);
    }

    // Whoever is called in for one action

    public bool ChangeUsableTeamUnit(TeamUnitInfo.MemberType memberType)
    {
        if (GetUsableTeamUnitInfo(memberType) is not { } unit || !CanUseUsableTeamUnit(memberType))
            return false;
        // useCharaIdx and the HUD's order stay as they are, and no use is taken off here.
        ChangeUnit(unit, setPad: false);
        if (memberType == TeamUnitInfo.MemberType.Assist)
            BattleManager.Instance.PushEvent(BattleEventType.ChangeAssistTeamUnit, GetControllerCharacter());
        return true;
    }

    public bool CanUseUsableTeamUnit(TeamUnitInfo.MemberType memberType)
    {
        // The number of the living is the one last counted, not a fresh one.
        if (GetUsableTeamUnitInfo(memberType) is not { UsableCount: > 0 } unit || aliveTeamMemberNum == 0)
            return false;
        if (GetControllerCharacter()?.Status?.CanUseUsableTeamUnit() != true)
            return false;
        if (unit.Character is not { } character)
            return true;
        return memberType == TeamUnitInfo.MemberType.Support ? character.IsSupportSkillValid : CanAssist(unit, character);
    }

    /// <summary>
    /// The cool time counts upwards: 12 of 30 is too early, 30 of 30 will do.
    /// AssistTeamUnitInfo.Update copies both figures from the character's status.
    /// </summary>
    static bool CanAssist(BaseUsableTeamUnitInfo unit, CharacterObject character) =>
        character.Status is { } status && !status.IsDead()
        && status.GetSkillId(SkillSlotType.Assist) != GameConst.InvalidSkillId
        && unit.CurrentCoolTime >= unit.MaxCoolTime
        && !status.CheckSkillCharacterCreatedCanNotUse(SkillSlotType.Assist);

    // What the battle tells

    void BattleEventCallback(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2)
    {
        // Each team registers its own callback in Init, so an event about somebody else's unit has
        // to be dropped here.
        if (targetObj is null || !IsTeamMember(targetObj.Handle))
            return;
        switch (eventType)
        {
            case BattleEventType.UnitChangeTrigger:
                // The numbers come as floats: arg1 is the slot, and arg2 is 1 for a forced change.
                ChangeControllUnit((int)arg1, (int)arg2 == 1);
                break;
            case BattleEventType.PlayerChangeRequest:
                ResetCurrentControlUnit();
                break;
            case BattleEventType.MoveToSafePosition when Scenes.FindObject(GameConst.MapPointPlayerStartParentObjectName) is { } start:
                targetObj.Position = start.Position;
                targetObj.Rotation = start.Rotation;
                break;
        }
    }
}
