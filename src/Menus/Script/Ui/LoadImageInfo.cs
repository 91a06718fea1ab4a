namespace Qov;

/// <summary>The picture that one place of the screen shows.</summary>
sealed class LoadImageInfo
{
    public string assetBundleName = "", assetPath = "";

    /// <summary>The next wish for this place waits meanwhile, so that they are granted in order.</summary>
    public bool isLoading;

    public bool IsValid => assetBundleName != "" || assetPath != "";

    public bool Shows(string archive, string path) => assetBundleName == archive && assetPath == path;

    public void Set(string archive, string path)
    {
        assetBundleName = archive;
        assetPath = path;
    }

    public void Clear()
    {
        Set("", "");
        isLoading = false;
    }
}
