/*
 * Tells what a blow did to its target in single bits, so that several can hold at once: Critical
 * with Counter is 2 + 128 = 130.
 */
namespace Qov.dtbattle;

/// <summary>What happened to a target.</summary>
[Flags]
public enum DTDamageAttribute
{
    None = 0, Miss = 1, Critical = 2, AffinityLose = 4, AffinityWin = 8, Recover = 16, Buff = 32, Calmivor = 64, Counter = 128,
    CounterRevenge = 256, UnitChange = 512, Resurrection = 1024, World = 2048, EraceBuff = 4096, RegistBuff = 8192, Gorvemnile = 16384,
    GorvemnileMiss = 32768, GorvemnileInvalidAtk = 65536,
}
