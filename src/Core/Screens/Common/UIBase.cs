namespace Qov;

/// <summary>A part of a screen that hears which scenes are shown and hidden.</summary>
public abstract partial class UIBase : Component
{
    protected override void OnFirstFrame() => GameSceneSetManager.Instance.messageManager.RegistCallbackFunc(OnEventCallback);

    protected override void OnDestroyed() => GameSceneSetManager.Instance.messageManager.UnRegistCallbackFunc(OnEventCallback);

    /// <param name="eventType">What happened.</param>
    /// <param name="sceneName">The scene that it happened to.</param>
    protected virtual void OnEventCallback(GameSceneSetManager.SceneEventType eventType, string? sceneName) { }
}
