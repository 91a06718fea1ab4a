namespace Qov.dtbattle;

/// <summary>The order of the coming turns: first those whose actions are decided, then those who follow. Newcomers join at its end.
/// </summary>
public partial class BattleOrderUI : Component
{
    [Authored] List<DTBattleOrderUIController> decideOrderUIList, reserveOrderUIList;
    [Authored] BattleIconUIController icons;

    const int MostSlots = 16;

    readonly Stack<BattleUIOrderCommand> shown = new(4);
    readonly List<(ObjectHandle handle, float place)> before = new(MostSlots);
    readonly List<DTBattleOrderUIController> slots = new(MostSlots);

    public void Reset() => shown.Clear();

    /// <summary>Their faces are loaded with the area, not when it is their turn.</summary>
    public void Expect(IEnumerable<string> statues)
    {
        foreach (var (slot, statue) in reserveOrderUIList.Zip(statues.Distinct()))
            slot.ShowFace(statue);
    }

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
        FindSlots();
        foreach (var slot in slots)
            before.Add((slot.handle, before.Count + slot.Lag));
        Fill(decideOrderUIList, command.decideOrderList, isDecide: true);
        Fill(reserveOrderUIList, command.reserveOrderList, isDecide: false);
        FindSlots();
        int last = slots.Count - 1;
        for (int i = 0; i <= last; i++)
            slots[i].ComeFrom(PlaceBefore(slots[i].handle, last) - i);
    }

    /// <summary>Where he stood; who is seen more than once takes one place after the other, and newcomers the last.</summary>
    float PlaceBefore(ObjectHandle handle, int last)
    {
        for (int i = 0; i < before.Count; i++)
            if (before[i].handle == handle)
            {
                float place = before[i].place;
                before.RemoveAt(i);
                return Math.Clamp(place, 0, last);
            }
        return last;
    }

    /// <summary>Those that show somebody, from the left: the layout leaves no gaps between them.</summary>
    void FindSlots()
    {
        slots.Clear();
        foreach (var part in (ReadOnlySpan<List<DTBattleOrderUIController>>)[decideOrderUIList, reserveOrderUIList])
            foreach (var slot in part)
                if (slot.handle.Valid)
                    slots.Add(slot);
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
