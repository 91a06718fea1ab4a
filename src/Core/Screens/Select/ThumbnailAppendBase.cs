namespace Qov;

/// <summary>What a list knows of one of its thumbnails, whether it is in sight or not. Lists of their own kind add their marks.</summary>
public class ThumbnailAppendBase
{
    public ThumbnailIndex thumbnailIndex = ThumbnailIndex.INVALID;

    /// <summary>Where its record is; none for the thumbnail that takes something off.</summary>
    public CommonIndex commonIndex = CommonIndex.INVALID;

    /// <summary>It shows a record, or it takes off what is worn.</summary>
    public bool isCommon, isDisengage;

    /// <summary>Grey, and not to be picked unless the list allows it.</summary>
    public bool isDisable;

    /// <summary>Keeps its colours, or shows no light around itself.</summary>
    public bool isUseColorTrigger, isUseOffTrigger;

    public virtual void Reset()
    {
        thumbnailIndex = ThumbnailIndex.INVALID;
        commonIndex = CommonIndex.INVALID;
        isCommon = isDisengage = isDisable = isUseColorTrigger = isUseOffTrigger = false;
    }
}
