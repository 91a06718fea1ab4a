using GwSystem.GwSocial;

namespace Qov;

/// <summary>
/// Signs the player in to the games service, by itself only until he has refused once, and reports cleared trophies there.
/// </summary>
public static class AchievementUtil
{
    /// <summary>Counts reports until each has been answered.</summary>
    public sealed class UnlockMonitor
    {
        int callbackCount, endCount;

        public bool IsEnd => callbackCount == endCount;

        public void Add(string id) => callbackCount++;

        public void End(string id) => endCount++;
    }

    static bool isAuthenticateCalled;

    static AchievementManager Service => AchievementManager.Instance;

    public static bool Authenticated => Service.Authenticated;

    public static bool NeedAutoSignIn =>
        !Authenticated && !isAuthenticateCalled && !SaveDataManager.Instance.LoadAutoStartSignInCancelled();

    public static void Authenticate(Action<bool> callback)
    {
        isAuthenticateCalled = true;
        Service.Authenticate(success =>
        {
            SaveDataManager.Instance.SaveAutoStartSignInCancelled(!success);
            callback(success);
        });
    }

    public static UnlockMonitor UnlockFromTrophyInfoList(IEnumerable<TrophyInfo> trophies)
    {
        var monitor = new UnlockMonitor();
        foreach (var trophy in trophies.Where(static trophy =>
            trophy.status is TrophyAchivement.Achived or TrophyAchivement.AchivedRecieved))
        {
            if (!AchievementIds.ByTrophy.TryGetValue(trophy.achievementId, out string? id))
                continue;
            monitor.Add(id);
            Service.Unlock(id, _ => monitor.End(id));
        }
        return monitor;
    }
}

/// <summary>The trophies that are also achievements of the games service. Its ids are settings of the build.</summary>
public static class AchievementIds
{
    public static IReadOnlyDictionary<string, string> ByTrophy { get; } =
        Enumerable.Range(0, 19).ToDictionary(static i => $"teijo_01{i:00}", static i => $"achievement{i + 1:00}");
}
