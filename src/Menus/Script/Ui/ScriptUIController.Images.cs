/*
 * Carries out the picture, effect, shake, fade and place-name commands of a story. Pictures mostly
 * go through LoadImage, whose LoadImageInfo record makes requests wait their turn, skips a picture
 * that is already there and unloads the old one first; the character cut-in comes from an image
 * pool instead. What takes time runs as a routine, so several commands can be under way at once,
 * sharing the records, the effect list and the shake table. Fades are handed to
 * TransitionUIController.
 */
using System.Collections;
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using GwSystem.GwObject;
using GwSystem.GwUI;

namespace Qov;

// What dresses the screen: backgrounds, pictures that cut in, effects, shakes, fades, the name of a place.
public partial class ScriptUIController
{
    [Authored] BaseTextBox placeNameText;
    [Authored(Plays = "In Out")] Animator placeNameAnimator;
    [Authored] BaseImgScript bgImg, largeCutinImg, largeCutinTopMaskImg, largeCutinBottomMaskImg, smallCutinImg, charaCutinImg;
    [Authored(Plays = "In Out")] Animator largeCutinAnimator, smallCutinAnimator, charaCutinAnimator, vorlanEffectAnimator;
    [Authored] BaseRawImage vorlanEffectRawImage;

    /// <summary>The times that a fade can name by its last digit.</summary>
    [Authored] float fadeSeconds0 = 0.4f, fadeSeconds1 = 1, fadeSeconds2 = 2;

    [Authored] float shakeRatioCamera = 0.02f, shakeRatioTextBox = 1, shakeRatioBg = 1;

    /// <summary>Where effects of the screen play.</summary>
    [Authored] List<SceneObject> screenEffectPlaceList;

    /// <summary>
    /// Each record follows what is loaded for its pictures and whether a load is running. A load
    /// waits only for others of the same record, so a background doesn't hold up a cut-in.
    /// </summary>
    readonly LoadImageInfo bgImageInfo = new(), cutImageInfo = new(), vorlanEffectMindImageInfo = new();
    readonly List<int> screenEffectList = [];
    readonly Dictionary<SceneObject, (Routine Routine, Vector3 Home)> shakes = [];

    string GetImageAssetPath(string name) => $"{ResourceConst.ScriptImageAssetPath}{Scripts.scriptType}/{scriptPackName}/{name}.png";

    // Pictures

    IEnumerator ShowBGImage(string name)
    {
        yield return LoadImage(bgImageInfo, scriptPackName, GetImageAssetPath(name), sprite =>
        {
            bgImg.SetActive(true);
            bgImg.SetSprite(sprite);
        });
    }

    IEnumerator DeleteBGImage()
    {
        // Deleting during a load would let that load finish afterwards and put the picture back,
        // so it is waited for.
        yield return Wait.While(() => bgImageInfo.isLoading, "the background");
        // Clearing the record also matters later: LoadImage would otherwise take the same name for
        // a picture still on show and leave the hidden image off.
        Unload(bgImageInfo);
        bgImg.RemoveSprite();
        bgImg.SetActive(false);
    }

    /// <summary>Both sizes are of one record: a picture that is there for one is given to the other too.</summary>
    IEnumerator ShowCutImage(string name, string trigger, bool isLarge)
    {
        var image = isLarge ? largeCutinImg : smallCutinImg;
        // The callback is empty because LoadImage skips it when the record already holds this
        // picture. The sprite is fetched afterwards instead, so a picture loaded for the large
        // cut-in also reaches the small one.
        yield return LoadImage(cutImageInfo, scriptPackName, GetImageAssetPath(name), static _ => { });
        image.SetSprite(ResourceManager.Instance.GetResources(cutImageInfo.assetBundleName, cutImageInfo.assetPath) as Sprite);
        (isLarge ? largeCutinAnimator : smallCutinAnimator).SetTrigger(trigger);
    }

    IEnumerator ShowChrCutImage(string name, string trigger)
    {
        bool isWaiting = true;
        // Either callback ends the wait, so the trigger is set even when no sprite was delivered.
        CommonUIManager.Instance.LoadResource(ImagePoolType.ScriptCutin, charaCutinImg.Object, name + ".bytes", (_, sprite) =>
        {
            charaCutinImg.SetSprite(sprite);
            isWaiting = false;
        }, _ => isWaiting = false);
        yield return Wait.While(() => isWaiting, "the cut-in");
        charaCutinAnimator.SetTrigger(trigger);
    }

    IEnumerator ShowVorlanEffectImage(string mindId, bool shown)
    {
        ResourceConst.GetMindImageAssetName(mindId, out string archive, out string path);
        yield return LoadImage(vorlanEffectMindImageInfo, archive, path, sprite => vorlanEffectRawImage.SetImage(sprite?.Texture),
            unbind: true);
        vorlanEffectAnimator.SetTrigger(shown ? "In" : "Out");
    }

    /// <summary>Shows a picture in place of the last one, which is let go. The one that is there already stays.</summary>
    static IEnumerator LoadImage(LoadImageInfo info, string archive, string path, Action<Sprite?> show, bool unbind = false)
    {
        yield return Wait.While(() => info.isLoading, "the picture before it");
        if (info.Shows(archive, path))
            yield break;
        info.isLoading = true;
        try
        {
            // The old picture goes before the new one comes. Unload clears the whole record, so
            // isLoading is raised again to keep other requests waiting during the load.
            Unload(info);
            info.isLoading = true;
            yield return ResourceUtility.Instance.LoadAsset(archive, path, typeof(Sprite), unbind);
            show(ResourceManager.Instance.GetResources(archive, path) as Sprite);
            // Set comes last: if the load or show throws, the record stays empty and the same
            // picture can be asked for again.
            info.Set(archive, path);
        }
        finally
        {
            info.isLoading = false;
        }
    }

    static void Unload(LoadImageInfo info)
    {
        if (info.IsValid)
            ResourceManager.Instance.UnloadAsset(info.assetBundleName, info.assetPath);
        info.Clear();
    }

    // Effects

    IEnumerator PlayScreenEffect(ScriptUICommandData data)
    {
        // Number 1 is index 0; number 0 or one past the end gives no place, and the offset then
        // counts from the origin.
        var place = Place(screenEffectPlaceList, data.integerParam1)?.Position ?? Vector3.Zero;
        int effect = EffectManager.Instance.Play(data.strParam1, cast, (BaseObject?)null,
            place + new Vector3(data.floatingParam2, data.floatingParam3, 0), autoDispose: EffectManager.AutoDisposeType.Managed);
        if (effect < 0)
            yield break;
        screenEffectList.Add(effect);
        yield return Wait.Seconds(data.floatingParam1);
        EffectManager.Instance.Stop(effect);
        screenEffectList.Remove(effect);
    }

    void StopScreenEffects()
    {
        foreach (int effect in screenEffectList)
            EffectManager.Instance.Stop(effect);
        screenEffectList.Clear();
    }

    /// <summary>Places are counted from 1.</summary>
    static SceneObject? Place(List<SceneObject> places, int number) => places.ElementAtOrDefault(number - 1);

    // Shakes

    void OnShakeScreen(ScriptUICommandData data)
    {
        if (Camera.Main is { } camera)
            Shake(camera.Object, data, shakeRatioCamera);
        OnShakeTextBox(data);
        Shake(bgImg.Object, data, shakeRatioBg);
    }

    void OnShakeTextBox(ScriptUICommandData data) => Shake(messageAnimator.Object.Children[0], data, shakeRatioTextBox);

    void Shake(SceneObject item, ScriptUICommandData data, float ratio)
    {
        if (shakes.Remove(item, out var before))
        {
            // Putting the item back first keeps rest true; read in mid-swing, it would shift the
            // item a little with each interrupted shake.
            before.Routine.Stop();
            item.LocalPosition = before.Home;
        }
        var rest = item.LocalPosition;
        // floatingParam1 is the height of the swing and floatingParam2 its width, hence the
        // swapped order; floatingParam3 is the length in seconds.
        shakes[item] = (Start(Shake(item, rest, new Vector3(data.floatingParam2, data.floatingParam1, 0) * ratio, data.floatingParam3)),
            rest);
    }

    /// <summary>Swings around its place, ever less.</summary>
    static IEnumerator Shake(SceneObject item, Vector3 rest, Vector3 size, float seconds)
    {
        for (float time = 0; time < seconds; time += Clock.Delta)
        {
            // Falls evenly from 1 to 0: 0.5 s into a 2 s shake, 0.75 of the size is left. With
            // zero seconds the loop is not entered, so nothing is divided by zero.
            float left = 1 - time / seconds;
            item.LocalPosition = rest + new Vector3(size.X * MathF.Sin(time * 71), size.Y * MathF.Sin(time * 83 + 1), 0) * left;
            yield return null;
        }
        item.LocalPosition = rest;
    }

    // Fades and places

    /// <summary>"Out" uncovers the screen, "In" covers it; a name with neither does nothing, and the story goes on.</summary>
    void OnFade(ScriptUICommandData data)
    {
        var color = data.strParam1 == "white" ? TransitionUIController.FadeType.White : TransitionUIController.FadeType.Black;
        string way = data.strParam2;
        // A last digit of 0, 1 or 2 picks the authored time, as "Out2" gives fadeSeconds2; another
        // ending, or an empty name, gives one second.
        float seconds = way is [.., var last] ? last switch { '0' => fadeSeconds0, '1' => fadeSeconds1, '2' => fadeSeconds2, _ => 1 } : 1;
        if (way.Contains("Out", StringComparison.Ordinal))
            TransitionUIController.CloseFade(color, seconds);
        else if (way.Contains("In", StringComparison.Ordinal))
            TransitionUIController.OpenFade(color, seconds);
        Scripts.WaitFadeCmdComplete();
    }

    void OnPlaceName(ScriptUICommandData data)
    {
        placeNameText.SetTextLabel(data.strParam1);
        placeNameAnimator.SetTrigger("In");
        Start(PlayPlaceNameOutAnimation(data.floatingParam1));
    }

    IEnumerator PlayPlaceNameOutAnimation(float seconds)
    {
        yield return Wait.Seconds(seconds);
        placeNameAnimator.SetTrigger("Out");
    }
}
