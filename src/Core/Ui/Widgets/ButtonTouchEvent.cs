/*
 * Keeps one delegate per touch phase; plain assignment replaces an earlier handler, += adds to it.
 */
namespace GwSystem.GwUI;

/// <summary>An area that hears touches.</summary>
public class ButtonTouchEvent : Component
{
    public Action<object?>? downCallEvent { get; set; }
    public Action<object?>? upCallEvent { get; set; }
    public Action<object?>? clickCallEvent { get; set; }
}
