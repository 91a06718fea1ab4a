namespace GwSystem.GwMotora;

/// <summary>Which clip an action wants played, and how.</summary>
public readonly record struct ActionPlayData(string actionId, bool loop = false, float playSpeed = 1, float transitionSec = 0,
    bool applyRootMotion = false);
