using System.Collections;
using GwSystem.GwIO;
using static Qov.ResponseParameterCode;

namespace Qov;

public enum VorlanEndResultType { Success, Fail }

/// <summary>What a battle of a quest settles with the server when it is over, whichever way it was fought.</summary>
public static class QuestEnd
{
    public const string TooLate = "ERROR_TEXT_00600003";

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    /// <summary>
    /// Tells how a stage ended. If the server refuses, the player reads why and begins anew at the title; the stored battle stays, and
    /// whoever waits for the answer here waits until the battle is broken off.
    /// </summary>
    /// <param name="versionIgnore">New data on the server must not get in between; the battle's disposal lifts it.</param>
    /// <param name="tooLate">What a player reads whose battle has lasted longer than what it was about.</param>
    public static IEnumerator Send<T>(RequestParam<T> request, string versionIgnore, string tooLate = TooLate)
        where T : ResponseParamBase, new()
    {
        AssetVersionManager.Instance.AddIgnoreVersionCheck(versionIgnore);
        var reply = Api.Ask(request, keep: true); // for the result screen
        yield return reply;
        if (reply.Succeeded)
        {
            if (reply.Param is VorlanEndResponse end)
                Quest.TakeEnd(end);
            yield break;
        }
        if (reply.IsOk)
        {
            string label = reply.Status switch
            {
                Status.E_TIME_OUT => tooLate,
                Status.E_VORLAL_NOT_FIND => "ERROR_TEXT_00600016",
                var other => GetErrorTextLabel(other),
            };
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, reply.Status, label, "Client_Mes_OK");
            yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox, "the player's answer");
        }
        yield return Wipe.Close();
        LoadingManager.Instance.JumpLoad(ScneType.InitialLoad);
        yield return Wait.ForPlayer(static () => false, "the title");
    }

    /// <summary>
    /// Buys another try. Whoever can't pay is told; after any other refusal the title finds out what the battle has come to.
    /// </summary>
    /// <param name="paid">Hears how often he has done so.</param>
    public static IEnumerator PayContinue(Action<int> paid)
    {
        var reply = Api.Ask(new VorlanContinueRequest());
        yield return reply;
        if (reply.Succeeded)
        {
            Quest.CountContinues(reply.Param.continueCount);
            paid(reply.Param.continueCount);
            yield break;
        }
        if (reply.Status == Status.E_STONE_LACK)
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Battle_Continue_NoStones", "Client_Mes_OK");
            yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox, "the player's answer");
            yield break;
        }
        if (reply.IsOk)
            ErrorManager.Instance.SetHttpError(ErrorReasonType.ConnectError, reply.Status, 200, null);
        yield return Wait.ForPlayer(static () => false, "the player to confirm the error");
    }
}
