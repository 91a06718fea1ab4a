using static Qov.BattleManager;

namespace Qov;

/// <summary>
/// Who hears what happens in a battle, in the order in which they came. Fighters come and go all the time, and that costs no memory.
/// </summary>
sealed class BattleListeners
{
    /// <summary>While an event is told it isn't changed, but replaced.</summary>
    BattleEvent?[] all = new BattleEvent?[64];
    int count;
    bool isTelling;

    public void Add(BattleEvent listener)
    {
        if (isTelling || count == all.Length)
            Replace();
        all[count++] = listener;
    }

    public void Remove(BattleEvent listener)
    {
        int at = Array.LastIndexOf(all, listener);
        if (at < 0)
            return;
        if (isTelling)
            Replace();
        Array.Copy(all, at + 1, all, at, --count - at);
        all[count] = null;
    }

    /// <summary>All have heard it when this returns. Who joins or leaves meanwhile does so for the next event.</summary>
    public void Tell(BattleEventType eventType, QovObject? target, float arg1, float arg2)
    {
        var (told, until, wasTelling) = (all, count, isTelling);
        isTelling = true;
        try
        {
            for (int i = 0; i < until; i++)
                told[i]!(eventType, target, arg1, arg2);
        }
        finally
        {
            isTelling = wasTelling && told == all;
        }
    }

    void Replace()
    {
        var next = new BattleEvent?[Math.Max(all.Length, count * 2)];
        Array.Copy(all, next, count);
        all = next;
        isTelling = false; // whoever tells has the old one
    }
}
