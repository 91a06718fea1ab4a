namespace Qov;

/// <summary>The platform and language that the client tells the server, and where its web pages are.</summary>
public static class PlatformConst
{
    public enum LanguageType { Unknown, JP, EN }

    public enum DeviceType { Unknown, iOS, Android }

    /// <summary>Chooses the archives of texts and scripts.</summary>
    public const LanguageType Language = LanguageType.JP;

    public const int LanguageId = (int)Language;
    public const int PlatformType = (int)DeviceType.Android;

    /// <summary>The folder of the content server that holds this platform's files.</summary>
    public const string PlatformTypeStr = "android";

    // Pages outside the game
    public static string StoreURL => FullAddress(Deployment.Current.storeUrl);
    public static string ReviewURL => StoreURL;
    public static string ContactURL => FullAddress(Deployment.Current.contactUrl);
    public static string PrivacyPolicyURL => FullAddress(Deployment.Current.privacyPolicyUrl);

    // Pages of the web content server
    public const string FirstTermsURL = "/information/terms_a.html";
    public const string HelpURL = "/help/index.html";
    public const string ClanHelpURL = "/help/help_home.html#help-8";
    public const string PvpHelpURL = "/help/help_newpvp.html";
    public const string DungeonHelpURL = "/help/help_dungeon_help.html";
    public const string GrowthTreeSozaiHelpURL = "/help/help_item.html";
    public const string TosURL = "/information/terms_a.html";
    public const string CopyrightURL = "/information/copyright.html";
    public const string SettlementURL = "/information/shikin_a.html";
    public const string CommercialURL = "/information/tokutei_a.html";
    public const string GashaBaseURL = "/gasha/";
    public const string GiftboxCautionURL = "/information/messagebox.html";

    /// <summary>Below these ages purchases have a limit for each month.</summary>
    public const int limitAge16 = 16, limitUnder16 = 5000, limitAge20 = 20, limitUnder20 = 20000;

    public static string GetLanguageString(LanguageType languageType = Language) => languageType switch
    {
        LanguageType.JP => "jp",
        LanguageType.EN => "en",
        _ => "unknown",
    };

    public static LanguageType GetLanguageType(string? languageStr) => languageStr switch
    {
        "jp" => LanguageType.JP,
        "en" => LanguageType.EN,
        _ => LanguageType.Unknown,
    };

    static string FullAddress(string url) => url.StartsWith('/') ? HttpConst.BuiltInServerUrl + url : url;
}
