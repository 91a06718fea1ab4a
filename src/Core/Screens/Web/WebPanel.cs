using System.Collections;

namespace Qov;

/// <summary>What a page sent to the game: the path and arguments of an address of the scheme "webview".</summary>
public sealed record WebMessage(string Path, IReadOnlyDictionary<string, string> Args)
{
    public string Arg(string name) => Args.GetValueOrDefault(name, "");

    public static WebMessage Of(Uri address)
    {
        var args = new Dictionary<string, string>();
        foreach (string pair in address.Query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            int end = pair.IndexOf('=');
            args[Plain(end < 0 ? pair : pair[..end])] = end < 0 ? "" : Plain(pair[(end + 1)..]);
        }
        string text = address.OriginalString; // the parts of the address have lost their capitals
        return new WebMessage(text[(text.IndexOf(':') + 1)..].Split('?', '#')[0].Trim('/'), args);

        static string Plain(string text) => Uri.UnescapeDataString(text.Replace('+', ' '));
    }
}

/// <summary>
/// Shows a web page inside the game: its blocks, one below the other, each a copy of a hidden template. Links to the same
/// host open here, others in the player's browser.
/// </summary>
public partial class WebPanel : Component
{
    const string MessageScheme = "webview", CloseMessage = "close";
    const float IndentOfItem = 28;

    /// <summary>A page that takes longer is awaited in its window.</summary>
    const double SecondsUnseen = 0.8;

    [Authored] ScrollView scroll;
    [Authored] SceneObject content;
    [Authored] SceneObject titleBlock, headingBlock, subheadingBlock, textBlock, itemBlock, imageBlock, ruleBlock;

    /// <summary>Shown while a page is on its way, and in place of one that did not come.</summary>
    [Authored] SceneObject spinner, failure;

    readonly List<(WebBlock Block, SceneObject Object)> shown = [];
    Uri? address;
    Action? fit;

    /// <summary>The fitted window, unseen until it has its height.</summary>
    CanvasGroup? unseen;

    /// <summary>Raised for every page, with its success.</summary>
    public event Action<bool>? LoadCompleted;

    public event Action<WebMessage>? MessageReceived;

    /// <summary>A link to "webview:close" was tapped.</summary>
    public event Action? CloseRequested;

    /// <summary>Makes the window around it as high as each page, but never higher than it is now.</summary>
    public void Fit(Area window)
    {
        unseen = window.Object.Need<CanvasGroup>();
        unseen.Alpha = 0;
        float most = window.Size.Y, edges = most - scroll.Object.NeedArea().Size.Y;
        fit = () => window.SizeDelta = window.SizeDelta with { Y = Math.Min(most, edges + content.NeedArea().Size.Y) };
    }

    public void Load(string target)
    {
        if (Uri.TryCreate(target, UriKind.Absolute, out var page) && WebLoader.IsWeb(page))
            Open(page, WebLoader.LoadPage(page));
        else
            Fail(target);
    }

    public void LoadHtml(string html, string baseAddress)
    {
        if (Uri.TryCreate(baseAddress, UriKind.Absolute, out var page))
            Open(page, Job.Run("page text", () => WebPageReader.Read(html, page)));
        else
            Fail(baseAddress);
    }

    void Fail(string target)
    {
        Log.Warning($"no page to show at {target}");
        failure.Active = true;
        Reveal();
        LoadCompleted?.Invoke(false);
    }

    void Open(Uri page, Job<WebPage> job)
    {
        StopRoutines();
        address = page;
        Clear();
        Start(Show(page, job));
    }

    void Clear()
    {
        foreach (var (_, item) in shown)
            item.Destroy();
        shown.Clear();
        failure.Active = false;
    }

    IEnumerator Show(Uri page, Job<WebPage> job)
    {
        spinner.Active = true;
        double end = Clock.RealTime + SecondsUnseen;
        while (!job.IsDone)
        {
            if (Clock.RealTime >= end)
                Reveal();
            yield return null;
        }
        spinner.Active = false;
        if (job.Result is not { } result)
        {
            Fail($"{page}: {job.Error?.Message}");
            yield break;
        }
        foreach (var block in result.Blocks)
            Add(block);
        scroll.VerticalPosition = 1;
        yield return null; // laid out now
        fit?.Invoke();
        Reveal();
        GoTo(page.Fragment.TrimStart('#'));
        LoadCompleted?.Invoke(true);
    }

    void Reveal() => unseen?.Alpha = 1;

    void Add(WebBlock block)
    {
        var template = block.Kind switch
        {
            WebBlockKind.Title => titleBlock,
            WebBlockKind.Heading => headingBlock,
            WebBlockKind.Subheading => subheadingBlock,
            WebBlockKind.Item => itemBlock,
            WebBlockKind.Image => imageBlock,
            WebBlockKind.Rule => ruleBlock,
            _ => textBlock,
        };
        var item = template.Copy(content);
        item.Active = true;
        shown.Add((block, item));
        if (block.Kind == WebBlockKind.Image)
            Start(ShowPicture(new Uri(block.Source), item));
        else if (item.GetBelow<Text>() is { } text)
        {
            text.HasTags = true;
            text.Value = block.Text;
            if (block.Depth > 1)
                text.Area.SizeDelta -= new System.Numerics.Vector2(IndentOfItem * (block.Depth - 1), 0);
            text.TakesTouches = block.Links.Count > 0;
            if (text.TakesTouches)
                item.Need<WebLinkArea>().Bind(text, index => Follow(block.AddressAt(index)));
        }
    }

    IEnumerator ShowPicture(Uri source, SceneObject item)
    {
        var job = WebLoader.LoadPicture(source);
        yield return job;
        if (job.Result is not { } texture || item.GetBelow<RawImage>() is not { } image)
        {
            item.Active = false;
            yield break;
        }
        image.Texture = texture;
        float width = Math.Min(item.Parent!.NeedArea().Size.X, texture.Width);
        item.NeedArea().SizeDelta = new System.Numerics.Vector2(width, width * texture.Height / texture.Width);
        fit?.Invoke();
    }

    void GoTo(string id)
    {
        if (id == "" || shown.Find(entry => entry.Block.Id == id).Object is not { } item)
            return;
        float top = content.NeedArea().Max.Y - item.LocalPosition.Y - item.NeedArea().Max.Y;
        scroll.VerticalPosition = scroll.Range.Y > 0 ? 1 - Math.Clamp(top / scroll.Range.Y, 0, 1) : 1;
    }

    void Hear(WebMessage message)
    {
        if (message.Path == CloseMessage)
            CloseRequested?.Invoke();
        else
            MessageReceived?.Invoke(message);
    }

    /// <summary>A tap on a link.</summary>
    void Follow(string? link)
    {
        if (link is null || !Uri.TryCreate(link, UriKind.Absolute, out var target))
            return;
        if (target.Scheme == MessageScheme)
            Hear(WebMessage.Of(target));
        else if (address is not null && target.GetLeftPart(UriPartial.Query) == address.GetLeftPart(UriPartial.Query)
            && target.Fragment.Length > 1)
            GoTo(target.Fragment[1..]);
        else if (WebLoader.IsWeb(target) && target.Authority == address?.Authority)
            Load(link);
        else
            Device.Open(link);
    }
}

/// <summary>Tells which character of a text is tapped.</summary>
public sealed partial class WebLinkArea : Component, IPointerClick
{
    Text? text;
    Action<int>? tapped;

    public void Bind(Text where, Action<int> action)
    {
        text = where;
        tapped = action;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (text is not null)
            tapped?.Invoke(text.CharacterAt(e.In(text.Object)));
    }
}
