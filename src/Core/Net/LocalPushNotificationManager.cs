namespace Qov;

/// <summary>
/// Tells the player that his points are full again: a line that runs across the game, whose window asks for attention when it lies
/// behind others. A closed game can't tell him anything.
/// </summary>
public class LocalPushNotificationManager : BaseSingleton<LocalPushNotificationManager>
{
    /// <summary>Something that fills up by itself.</summary>
    sealed record Alert(int Id, string Label, Func<SaveDataNetwork, bool> IsWanted, Func<UserInfo, TimeSpan> Rest)
    {
        /// <summary>When it will be full; null while it is.</summary>
        public DateTime? Due { get; set; }
    }

    const double secondsBetweenLooks = 1;

    readonly Alert[] alerts =
    [
        new(4819, "Client_Mes_0041", static setting => setting.enableAlertAPMax, static player => player.GetStaminaRecoveryTimeSpan()),
        new(4820, "Client_Mes_0043", static setting => setting.enableAlertBPMax, static player => player.GetBattlePointRecoveryTimeSpan()),
    ];

    double nextLook;
    int told;

    public override void OnFrame()
    {
        if (Clock.RealTime < nextLook || !LoadingManager.IsInMenus) // nothing runs through a battle: he hears of it afterwards
            return;
        nextLook = Clock.RealTime + secondsBetweenLooks;
        if (RequestResponseManager.Instance.responseCacheManager.userInfo is not { IsValid: true } player)
            return;
        foreach (var alert in alerts)
        {
            var (due, rest) = (alert.Due, alert.Rest(player));
            alert.Due = rest > TimeSpan.Zero ? Clock.Now + rest : null;
            // earlier it was a refill
            if (alert.Due is null && due <= Clock.Now && alert.IsWanted(SaveDataManager.Instance.networkSettings))
                Tell(alert);
        }
    }

    void Tell(Alert alert)
    {
        var notice = new EmergencyInfo
        {
            id = -(alert.Id + 10_000 * ++told), info = TextManager.Instance.GetString(alert.Label),
            scroll = 1
        };
        CommonUIManager.Instance.PushEvent(new EmergencyInfoParameter(notice));
        Device.AskForAttention();
    }
}
