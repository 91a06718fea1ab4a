using Qov.Engine;

namespace Qov;

public class LoadUIController : Component
{
    public enum LoadType { None = -1, Normal, Normal2, Normal3, Blank, TimeWait, ButtonWait, Normal4 }

    /// <summary>How far the player has come in a quest of several areas.</summary>
    public sealed record VorlanLoadInfo(int nextAreaNum, int totalAreaNum, string clearConditionLabel);
}
