namespace Qov;

/// <summary>
/// The frame around the picture of a statue or a mind tells how rare it is (bronze, silver, gold, moonlight, and a star for each grade),
/// and a gem in its corner of which type.
/// </summary>
public partial class UnitFrameUI : Component
{
    /// <summary>From the most common, which has no frame of its own, upwards.</summary>
    [Authored] List<Sprite> rareFrames, rareStars;

    /// <summary>In the order of the types.</summary>
    [Authored] List<Sprite> statueTypes, mindTypes;

    [Authored] Image frame, stars, type;

    public void Show(BaseStatueInfo? statue) => Show(statue?.rare ?? 0, At(statueTypes, (int)(statue?.statueType ?? 0)));

    public void Show(BaseMindInfo? mind) => Show(mind?.rare ?? 0, At(mindTypes, (int)(mind?.mindType ?? 0)));

    void Show(int rare, Sprite? gem)
    {
        frame.Sprite = At(rareFrames, rare);
        stars.Sprite = At(rareStars, rare);
        type.Sprite = gem;
    }

    /// <summary>Numbers begin with 1; what lies beyond the last is like it.</summary>
    static Sprite? At(List<Sprite> sprites, int number) =>
        number > 0 ? sprites.ElementAtOrDefault(Math.Min(number, sprites.Count) - 1) : null;
}
