/*
 * On a click, waits until CacheClear.Run has ended, then steps back through the history, and only
 * after that opens the box that reports the deletion as done.
 */
using System.Collections;

namespace Qov;

/// <summary>Deletes all downloads. The account and the settings stay.</summary>
public partial class CacheDeleteUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent? cacheDeleteButton;

    protected override void OnFirstFrame() => this.On(cacheDeleteButton, OnCacheClear);

    static IEnumerator OnCacheClear()
    {
        yield return CacheClear.Run();
        HistoryManager.Instance.ExecBack();
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Clear_Done", "Client_Mes_OK");
    }
}
