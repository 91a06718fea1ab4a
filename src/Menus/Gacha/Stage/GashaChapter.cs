using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>
/// A moment of the draw: how long it takes, how far it is open at the end, and how much of the true colour shows.
/// </summary>
/// <param name="shake">How hard the blow is that begins it.</param>
public readonly record struct GashaChapter(float seconds, float crack, float truth, float shake, sysresi sound = sysresi.NOTUSE)
{
    /// <summary>Everything falls on it, so that ten in a row keep their rhythm.</summary>
    const float Beat = 0.5f;

    /// <summary>The rarer the one inside, the longer the stone resists. A light that promised less at first swells once more.</summary>
    /// <param name="isFirst">The player comes into the vault; later ones are in place already.</param>
    /// <param name="isKnown">He has seen this one before: two blows are enough.</param>
    public static List<GashaChapter> Of(GashaColorPattern pattern, int rare, bool isFirst, bool isKnown, bool isMind)
    {
        bool promisesLess = pattern is GashaColorPattern.FakeNormal or GashaColorPattern.FakeSilver
            or GashaColorPattern.FakeGold or GashaColorPattern.FakeRainbow;
        int truth = promisesLess ? 0 : 1;
        List<GashaChapter> chapters =
        [
            isFirst ? new(0.4f, 0, truth, 0, sysresi.GASYA_ST_01_START) : new(Beat / 2, 0, truth, 0),
            new(Beat, 0.5f, truth, 0.6f, isMind ? sysresi.GASYA_MD_01_WRITE : sysresi.GASYA_ST_02_TH),
        ];
        if (!isKnown)
            chapters.Add(new(Beat, 0.7f, truth, 0.9f, isMind ? sysresi.GASYA_MD_02_TAKE : sysresi.GASYA_ST_04_ACT));
        if (rare > 3)
            chapters.Add(new(Beat, 0.85f, truth, 1.1f, sysresi.GASYA_ST_05_PUNCH));
        if (promisesLess)
            chapters.Add(new(Beat * 2, 0.4f, 0, 0, sysresi.GASYA_ST_07_CU_HURAMOSE));
        chapters.Add(new(rare > 4 ? Beat * 2 : Beat, 1, 1, 1.3f, promisesLess ? sysresi.GASYA_ST_08_CU_KAIJO : sysresi.GASYA_ST_03_RUSH));
        return chapters;
    }
}
