namespace Qov;

/// <summary>What the server has closed for maintenance while the rest goes on.</summary>
public static class MaintenanceManager
{
    /// <summary>HaltState bits.</summary>
    public static int maintenanceStatus { get; set; }

    public static bool IsMaintenanceStatus(HaltState bits) => (maintenanceStatus & (int)bits) != 0;

    /// <summary>Also tells the open screens.</summary>
    public static void SetMaintenanceStatus(int status)
    {
        maintenanceStatus = status;
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.Maintenance, "");
    }
}

[Flags]
public enum HaltState { None = 0, Billing = 2, Shop = 4, EventShop = 8, Clan = 16, Gasha = 32 }
