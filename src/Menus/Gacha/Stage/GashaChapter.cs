using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>
/// A moment of the draw: how long it takes, how far the stone is cracked at its end, and how much of the true colour shows.
/// </summary>
public readonly record struct GashaChapter(float seconds, float crack, float truth, float shake, sysresi sound = sysresi.NOTUSE)
{
    /// <summary>The rarer the one inside, the longer the stone resists. A light that promised less at first swells once more.</summary>
    /// <param name="isFirst">The player comes into the vault; later blocks are in place already.</param>
    public static List<GashaChapter> Of(GashaColorPattern pattern, int rare, bool isFirst)
    {
        bool promisesLess = pattern is GashaColorPattern.FakeNormal or GashaColorPattern.FakeSilver
            or GashaColorPattern.FakeGold or GashaColorPattern.FakeRainbow;
        int truth = promisesLess ? 0 : 1;
        List<GashaChapter> chapters =
        [
            isFirst ? new(1.4f, 0, truth, 0, sysresi.GASYA_ST_01_START) : new(0.5f, 0, truth, 0),
            new(0.7f, 0.3f, truth, 0.5f, sysresi.GASYA_ST_02_TH),
            new(0.7f, 0.55f, truth, 0.8f, sysresi.GASYA_ST_04_ACT),
        ];
        if (rare > 3)
            chapters.Add(new(0.8f, 0.75f, truth, 1, sysresi.GASYA_ST_05_PUNCH));
        if (promisesLess)
            chapters.Add(new(1.1f, 0.35f, 0, 0, sysresi.GASYA_ST_07_CU_HURAMOSE));
        chapters.Add(new(rare > 4 ? 1.3f : 0.8f, 1, 1, 1.2f, promisesLess ? sysresi.GASYA_ST_08_CU_KAIJO : sysresi.GASYA_ST_03_RUSH));
        return chapters;
    }
}
