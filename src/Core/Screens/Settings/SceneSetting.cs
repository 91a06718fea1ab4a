namespace Qov;

/// <summary>Delivers the names of further archives into the list.</summary>
public delegate void RegistAssetBundleCallback(List<string> archives);

public static partial class SceneData
{
    /// <summary>What a screen consists of and needs.</summary>
    public sealed record SceneSetting
    {
        public enum BgmChangeType { BeforeLoading, AfterLoading }

        /// <summary>True when it replaces the screen before it, false when it opens on top.</summary>
        public bool isScneChange { get; init; }

        /// <summary>
        /// One of those that the player walks through: it comes in over the menu before it, without a load screen. Battles, stories
        /// and films are none.
        /// </summary>
        public bool isMenu { get; init; }

        /// <summary>A battle, a story or a film: it stands still while the player is away.</summary>
        public bool isShow { get; init; }

        /// <summary>Its scenes, from back to front.</summary>
        public string[] sceneNameList { get; init; } = [];

        /// <summary>Its scenes outlive later changes of screen.</summary>
        public bool permanent { get; init; }

        /// <summary>The archives that most screens share are bound too.</summary>
        public bool loadResidentAssetBundle { get; init; }

        public string[] bundleNameList { get; init; } = [];

        /// <summary>Adds archives that are known only when the screen opens.</summary>
        public RegistAssetBundleCallback? registAssetBundleCallbackFunc { get; init; }

        /// <summary>Cue of the music sheet; -1 leaves the music as it is.</summary>
        public int bgmCueId { get; init; } = -1;

        /// <summary>What other screens loaded stays in memory.</summary>
        public bool unReplaceCacheAB { get; init; }

        public BgmChangeType bgmChangeType { get; init; }

        public HistoryData.HistoryType historyType { get; init; }
    }
}
