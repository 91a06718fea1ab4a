/*
 * Decides at home what becomes of an interrupted battle, from the cached VorlanResumptionResponse.
 * Offer reports a battle that can't be resumed, or locks input, asks the player and then either
 * has the server drop the battle or leads back to the card choice or the fight. After a yes the
 * locks stay on when Offer ends, so ReleaseLocks has to be called from outside.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>Offers to go on with a battle that was interrupted.</summary>
public static class HomeResumption
{
    /// <summary>
    /// Locking and releasing must use the same name, for touches and back key alike.
    /// </summary>
    const string LockName = "MyPageVorlanStart";

    /// <summary>The player has to say whether he wants to.</summary>
    public static bool IsAsking { get; private set; }

    /// <summary>Ends when home may go on. Otherwise it has led the player back into his battle and says so.</summary>
    public static IEnumerator Offer(Action leaves)
    {
        // Ends quietly both without a cached response and when no battle was started.
        if (RequestResponseManager.Instance.GetResponse<VorlanResumptionResponse>() is not { status: not Status.E_VORLAL_NOT_START } battle)
            yield break;
        if (battle.status != Status.E_OK)
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, battle.status, GetErrorTextLabel(battle.status),
                "Client_Mes_OK");
            // Only a battle the server can't find is dropped after the message; other errors leave
            // it as it is.
            yield return WaitForAnswer();
            if (battle.status == Status.E_VORLAL_NOT_FIND)
                yield return Drop(battle);
            yield break;
        }

        // Locked before the box opens, so there is no moment in which home could be left by
        // another way.
        UIManager.LockButtonTouch(LockName);
        HistoryManager.LockBackKey(LockName);
        bool yes = false, waits = battle.returnDestination == VorlanReturnDestination.TarotSelect;
        CommonUIManager.Instance.OpenTextBox(waits ? MultiWindowUIController.Type.Multi : MultiWindowUIController.Type.Choice,
            QuestionFor(battle), "Client_Mes_0001", "Client_Mes_0002", answer => yes = answer);
        // True only during this question, not while the error message above is open.
        IsAsking = true;
        yield return WaitForAnswer();
        IsAsking = false;
        if (!yes)
        {
            yield return Drop(battle);
            VorlanQuestSceneManager.Instance.VorlanResumptionFlg = false;
            ReleaseLocks();
            yield break;
        }
        // Called before the scene change starts, so the caller knows home is being left.
        leaves();
        if (waits)
            GoToCards(battle);
        else
            GoToBattle(battle);
    }

    static string QuestionFor(VorlanResumptionResponse battle)
    {
        if (battle.returnDestination == VorlanReturnDestination.TarotSelect)
            return "Tower_CardsWait";
        // An empty dungeonId means a battle outside the tower, which has its own question.
        return battle.dungeonId == "" ? "Client_Mes_0009" : "Client_Mes_0010";
    }

    public static void ReleaseLocks()
    {
        UIManager.ReleaseButtonTouch(LockName);
        HistoryManager.ReleaseBackKey(LockName);
    }

    static Wait WaitForAnswer() => Wait.While(static () => CommonUIManager.Instance.HasTextBox, "the player's answer");

    /// <summary>The server forgets the battle. Without a chapter it counts as one of turns, as at its start.</summary>
    static IEnumerator Drop(VorlanResumptionResponse battle)
    {
        yield return Api.Ask(new VorlanDestructionRequest { stageType = battle.chapterInfo?.stageType ?? BattleType.DTBattle });
    }

    static void GoToCards(VorlanResumptionResponse battle)
    {
        VorlanDungeonManager.Instance.SetResumptionCard(battle.selectTarotList, battle.usedTarotList, battle.dungeonId, battle.stageInfo,
            battle.floorNum, battle.teamInfo);
        LoadingManager.Instance.StartLoad(ScneType.VorlanDungeonCardSelect, LoadUIController.LoadType.Normal);
    }

    static void GoToBattle(VorlanResumptionResponse battle)
    {
        var quest = VorlanQuestSceneManager.Instance;
        // The quest manager takes over the battle's state before StartVorlanQuest uses it; the
        // tower's manager gets its team only for a battle with a dungeonId.
        quest.TakeUp(battle);
        if (battle.dungeonId != "")
            VorlanDungeonManager.Instance.TakeUp(battle.teamInfo);
        quest.StartVorlanQuest(fromScript: false, new VorlanQuestSceneManager.BattleSettings());
    }
}
