namespace Qov;

/// <summary>
/// The places of a town while somebody arranges them: the first four are small. One touches a place or a thing, then where it goes.
/// A thing stands in one place at most, and a large one never in a small place.
/// </summary>
public sealed class ClanObjectSlots
{
    public const int SlotCount = 8, SlotSmallIndexMax = 4, SizeSmall = 1, SizeLarge = 2, InvalidObjectId = -1;

    public enum State { Non, Selected, Mismatch }

    /// <summary>What stands on each place.</summary>
    public int[] Objects { get; } = new int[SlotCount];

    public int? SelectedSlot { get; private set; }
    public int? SelectedObject { get; private set; }

    public ClanObjectSlots(IEnumerable<Socket.ClanObjectSetInfo> placed)
    {
        Array.Fill(Objects, InvalidObjectId);
        foreach (var item in placed)
            if (item.slotIndex is >= 0 and < SlotCount)
                Objects[item.slotIndex] = item.objectId;
    }

    public static int GetSlotSize(int slot) => slot < SlotSmallIndexMax ? SizeSmall : SizeLarge;

    static int SizeOf(int item) => ClanObjectTable.GetParameter(item)?.clanObjectSize ?? SizeSmall;

    static bool Fits(int item, int slot) => item == InvalidObjectId || SizeOf(item) <= GetSlotSize(slot);

    /// <summary>Whether what is chosen can go there, and what is there to where that comes from.</summary>
    public State StateOf(int slot)
    {
        if (slot == SelectedSlot)
            return State.Selected;
        bool fits = true;
        if (SelectedSlot is { } from)
            fits = Fits(Objects[from], slot) && Fits(Objects[slot], from);
        else if (SelectedObject is { } item)
            fits = Fits(item, slot) && (Array.IndexOf(Objects, item) is not (>= 0 and var now) || Fits(Objects[slot], now));
        return fits ? State.Non : State.Mismatch;
    }

    /// <summary>A thing of the list can't go to the place that is chosen.</summary>
    public State StateOfObject(int item)
    {
        if (item == SelectedObject)
            return State.Selected;
        return SelectedSlot is { } slot && !Fits(item, slot) ? State.Mismatch : State.Non;
    }

    public void TouchSlot(int slot)
    {
        if (SelectedSlot is { } from)
        {
            if (StateOf(slot) == State.Non)
                (Objects[from], Objects[slot]) = (Objects[slot], Objects[from]);
            SelectedSlot = null;
        }
        else if (SelectedObject is { } item)
        {
            if (StateOf(slot) == State.Non)
                Put(item, slot);
            SelectedObject = null;
        }
        else
            SelectedSlot = slot;
    }

    public void TouchObject(int item)
    {
        if (SelectedSlot is { } slot)
        {
            if (Fits(item, slot))
                Put(item, slot);
            SelectedSlot = null;
        }
        else
            SelectedObject = SelectedObject == item ? null : item;
    }

    /// <summary>What was there goes to where the thing comes from, if it has room there.</summary>
    void Put(int item, int slot)
    {
        int now = Array.IndexOf(Objects, item);
        if (now >= 0)
            Objects[now] = Fits(Objects[slot], now) ? Objects[slot] : InvalidObjectId;
        Objects[slot] = item;
    }

    public void Remove()
    {
        if (SelectedSlot is { } slot)
            Objects[slot] = InvalidObjectId;
        SelectedSlot = null;
    }
}
