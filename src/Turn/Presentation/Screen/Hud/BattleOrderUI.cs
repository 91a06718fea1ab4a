namespace Qov.dtbattle;

/// <summary>The order of the coming turns: first those whose actions are decided, then those who follow. Newcomers join at its end.
/// </summary>
public partial class BattleOrderUI : Component
{
    [Authored] List<DTBattleOrderUIController> decideOrderUIList, reserveOrderUIList;
    [Authored] BattleIconUIController icons;

    readonly Stack<BattleUIOrderCommand> shown = [];
    readonly List<(ObjectHandle handle, float place)> before = [];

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
        foreach (var slot in Slots)
            before.Add((slot.handle, before.Count + slot.Lag));
        Fill(decideOrderUIList, command.decideOrderList, isDecide: true);
        Fill(reserveOrderUIList, command.reserveOrderList, isDecide: false);
        int place = 0, last = Slots.Count() - 1;
        foreach (var slot in Slots)
        {
            int old = before.FindIndex(one => one.handle == slot.handle);
            slot.ComeFrom((old < 0 ? last : Math.Clamp(before[old].place, 0, last)) - place++);
            if (old >= 0)
                before.RemoveAt(old);
        }
    }

    /// <summary>Those that show somebody, from the left: the layout leaves no gaps between them.</summary>
    IEnumerable<DTBattleOrderUIController> Slots => decideOrderUIList.Concat(reserveOrderUIList).Where(static slot => slot.handle.Valid);

    void Fill(List<DTBattleOrderUIController> slots, List<BattleUIOrderInfo> order, bool isDecide)
    {
        for (int i = 0; i < slots.Count; i++)
            if (i < order.Count)
                slots[i].SetInfo(order[i], icons, isDecide);
            else
                slots[i].ResetInfo();
    }
}
