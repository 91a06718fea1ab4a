namespace GwSystem.GwFrameWork;

/// <summary>
/// Where a manager stands: its number in the order of creation, which is also the order of the common hooks,
/// and its places in the three lists that run while the game does. At place 0 the list leaves it out.
/// </summary>
/// <param name="When">Asked before each call from those lists; null means always.</param>
public sealed record ManagerPlace(int Number, Func<ISingleton> Create, int Frame = 0, int FrameEnd = 0, int FixedStep = 0,
    Func<bool>? When = null);
