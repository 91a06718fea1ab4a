using System.Numerics;

namespace Qov.dtbattle;

/// <summary>The order of the coming turns: first those whose actions are decided, then those who follow.</summary>
public partial class BattleOrderUI : Component
{
    [Authored] List<DTBattleOrderUIController> decideOrderUIList, reserveOrderUIList;
    [Authored] BattleIconUIController icons;

    /// <summary>Where those come from who were not in the order before.</summary>
    [Authored] float startX = 0;

    readonly Stack<BattleUIOrderCommand> shown = [];
    readonly List<(ObjectHandle handle, Vector2 place)> before = [];

    public void Reset() => shown.Clear();

    public void UpdateCharaOrderUI(BattleUIOrderCommand command)
    {
        switch (command.changeType)
        {
            case OrderChangeType.Reset:
                shown.Clear();
                break;
            case OrderChangeType.PreviewPop:
                if (shown.Count < 2)
                    return;
                shown.Pop();
                command = shown.Pop();
                break;
        }
        shown.Push(command);

        before.Clear();
        foreach (var slot in decideOrderUIList.Concat(reserveOrderUIList))
            if (slot.handle.Valid)
                before.Add((slot.handle, slot.Place));
        Fill(decideOrderUIList, command.decideOrderList, isDecide: true);
        Fill(reserveOrderUIList, command.reserveOrderList, isDecide: false);
        foreach (var slot in decideOrderUIList.Concat(reserveOrderUIList))
        {
            if (!slot.handle.Valid)
                continue;
            int old = before.FindIndex(one => one.handle == slot.handle);
            slot.ComeFrom(old < 0 ? new(startX, slot.Place.Y) : before[old].place);
            if (old >= 0)
                before.RemoveAt(old);
        }
    }

    void Fill(List<DTBattleOrderUIController> slots, List<BattleUIOrderInfo> order, bool isDecide)
    {
        for (int i = 0; i < slots.Count; i++)
            if (i < order.Count)
                slots[i].SetInfo(order[i], icons, isDecide);
            else
                slots[i].ResetInfo();
    }
}
