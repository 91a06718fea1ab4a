using System.Collections;
using System.Text.Json;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>What was drawn and not seen yet. Whoever is cut off in the middle of it is shown it when he comes home.</summary>
public static class UnseenDraw
{
    static SaveDataManager Saves => SaveDataManager.Instance;

    /// <summary>Another account on this device has nothing to do with it.</summary>
    static string Owner => Saves.LoadUserId() + "\n";

    public static void Keep(GashaPlayResponse drawn) => Saves.SaveDrawBackup(Owner + Json.ToText(drawn));

    public static void Forget() => Saves.DeleteDrawBackup();

    /// <summary>Null if it is somebody else's, or damaged.</summary>
    static GashaPlayResponse? Read(string text)
    {
        try
        {
            return text.StartsWith(Owner, StringComparison.Ordinal) ? Json.Read<GashaPlayResponse>(text[Owner.Length..]) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Ends when home may go on. Otherwise it leads to those who were drawn, and says so.</summary>
    public static IEnumerator Offer(Action leaves)
    {
        if (Saves.LoadDrawBackup() is not { } text)
            yield break;
        if (Read(text) is not { getResultList: [var first, ..] } drawn)
        {
            Forget();
            yield break;
        }
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "GASHA_Interrupted", "GASHA_InterruptedLook");
        yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox);
        var manager = GashaSceneManager.Instance;
        manager.gashaRunResponse = drawn;
        manager.gashaType = first.dataType == ServerDataType.Mind ? GashaRewardType.Mind : GashaRewardType.Statue;
        GashaUIController.TellOfAwakenings(drawn);
        leaves();
        LoadingManager.Instance.StartLoad(manager.ResultScene, LoadUIController.LoadType.Normal, callback: Forget);
    }
}
