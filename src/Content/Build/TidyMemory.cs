namespace Qov.Content;

/// <summary>
/// Gives back what has been thrown away as soon as it is much: the runtime would let it pile up as long as the machine has memory, and a
/// small one has none left for the game. Seldom, since each time everything waits.
/// </summary>
sealed class TidyMemory
{
    const long Much = 700L << 20, More = 150L << 20;

    readonly Lock gate = new();
    long most = Much;

    public void Tidy()
    {
        if (Environment.WorkingSet < Volatile.Read(ref most) || !gate.TryEnter())
            return;
        try
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            Volatile.Write(ref most, Math.Max(Much, Environment.WorkingSet + More)); // the rest is in use
        }
        finally
        {
            gate.Exit();
        }
    }
}
