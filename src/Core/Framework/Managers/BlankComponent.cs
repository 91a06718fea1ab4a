namespace GwSystem.GwFrameWork;

/// <summary>Does nothing but host routines.</summary>
public sealed class BlankComponent : Component;
