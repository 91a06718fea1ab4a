namespace Qov;

/// <summary>The way to the museum's books. What they asked the server for stays until the player leaves them all.</summary>
public class GalleryHomeUIController : Component
{
    protected override void OnDestroyed()
    {
        var requests = RequestResponseManager.Instance;
        requests.ClearResponseCache<StatueBookResponse>();
        requests.ClearResponseCache<MindBookResponse>();
        requests.ClearResponseCache<ItemBookResponse>();
        requests.ClearResponseCache<ItemListResponse>();
    }
}
