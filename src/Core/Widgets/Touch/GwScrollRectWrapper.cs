namespace GwSystem.GwTouch;

/// <summary>A scroll view that follows one finger. When that one leaves, the next goes on from where it is.</summary>
public partial class GwScrollRectWrapper : ScrollView
{
    readonly List<PointerEvent> dragList = [];

    public override void OnDragBegin(PointerEvent e)
    {
        dragList.Add(e);
        if (dragList.Count == 1)
            base.OnDragBegin(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        if (Input.Touches.Count <= 1 && dragList.Count > 0 && dragList[0] == e)
            base.OnDrag(e);
    }

    public override void OnDragEnd(PointerEvent e)
    {
        dragList.Remove(e);
        base.OnDragEnd(e);
        if (dragList.Count == 1)
            base.OnDragBegin(dragList[0]);
    }
}
