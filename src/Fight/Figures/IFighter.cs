using GwSystem.GwMotora;

namespace Qov;

/// <summary>Who runs action sets, in whichever battle: what all who meet him may ask.</summary>
public interface IFighter
{
    ObjectHandle Handle { get; }

    /// <summary>What is seen of him; none while his model isn't there.</summary>
    VisibleObject? Figure { get; }

    /// <summary>The other one of his pair.</summary>
    IFighter? Partner { get; }

    // Who he is

    /// <summary>The number of the person in this costume.</summary>
    string PersonalId { get; }
    int PersonalIdValue { get; }

    /// <summary>Which of the person's statues he is, for pose and voice.</summary>
    int ClassificationIdValue { get; }

    int? Rarity { get; }
    StatueCueSheetKey Voice { get; }

    // How he is

    /// <summary>The figure beside a main one.</summary>
    bool IsBesideAnother { get; }

    /// <summary>Whether whom he commands is there; null for who commands nobody.</summary>
    bool? IsObeyed { get; }

    /// <summary>Time or a scene holds him.</summary>
    bool StandsStill { get; }

    /// <summary>He has stopped time for all others, or the other one of his pair has.</summary>
    /// <param name="reversable">Only if they can break free.</param>
    bool HasStoppedTime(bool reversable);

    /// <summary>He falls in a scene of his own.</summary>
    bool IsSpecialRetire { get; }

    /// <summary>He lies there only to rise.</summary>
    bool WillRise { get; }

    /// <summary>One of his bullets of this kind flies.</summary>
    bool HasBullet(int bulletId);

    /// <summary>The player touched him in this frame.</summary>
    bool MyPageTouch { get; }

    // What he does

    /// <summary>What his battle does for the actions that both know.</summary>
    Deeds Deeds { get; }

    /// <summary>Without a clip he waits for one.</summary>
    bool NeedsClip { get; }

    void SetVisibility(bool visible);

    /// <summary>Keys of clips may belong to some stages only.</summary>
    void SetActionStage(int stage);

    /// <summary>What the other one of his pair tells him, and whether that one has since his set began.</summary>
    void Hear(PairCharacterMessage message);
    bool HasHeard(PairCharacterMessage message);

    /// <summary>The same between those whom skills call, and who has called them.</summary>
    void Hear(SkillCharacterMessage message);
    bool HasHeard(SkillCharacterMessage message);
}

/// <summary>Says whom a figure shows.</summary>
public interface IFigure
{
    IFighter? Fighter { get; }
}
