/*
 * Plays the film chosen in a list on one of two surfaces, framed or full. The first frame fills
 * the dropdowns and ties the button to Play. Each press breaks off the running routine and starts
 * a new one, which stops both surfaces, shows one area, plays, and hides it again.
 */
using System.Collections;

namespace Qov;

/// <summary>Plays any film, in a frame or over everything, for those who make them.</summary>
public partial class MovieTest : Component
{
    public enum MoviePlayType { Normal, Full }

    [Authored] BaseDropdown movieListDropdown, moviePlayTypeDropdown;
    [Authored] BaseImgButtonCallbackEvent playButton;
    [Authored] SceneObject movieArea, movieAreaFull;
    [Authored] MovieSurface movieController, movieFullController;

    /// <summary>What the list says, and the file or whole path of each.</summary>
    [Authored] List<string> movieShowList, movieFileList;

    Routine? playing;

    protected override void OnFirstFrame()
    {
        movieArea.Active = movieAreaFull.Active = false;
        movieListDropdown.RegistItem(movieShowList);
        moviePlayTypeDropdown.RegistEnum(typeof(MoviePlayType));
        playButton.SetOnClickEvent(Play);
    }

    void Play()
    {
        GameSoundUtil.StopBGM();
        playing?.Stop();
        playing = Start(PlayAndWaitMovie());
    }

    IEnumerator PlayAndWaitMovie()
    {
        // The shown names and the files go by the same index, so both lists need the same order
        // and length.
        string file = movieFileList[movieListDropdown.GetSelectedItemIdx()];
        bool isFull = moviePlayTypeDropdown.GetSelectedItemIdx() == (int)MoviePlayType.Full;
        // Both are stopped because a routine broken off by Play never reached its own StopAll, and
        // its film may be in the other area.
        yield return StopAll();
        (isFull ? movieAreaFull : movieArea).Active = true;
        var player = (isFull ? movieFullController : movieController).Player;
        player.SetFile(file);
        player.Play();
        // An error ends the wait too, or a film that can't be played would keep its area open.
        yield return Wait.ForPlayer(() => player.Status is MovieStatus.PlayEnd or MovieStatus.Error);
        yield return StopAll();
    }

    IEnumerator StopAll()
    {
        foreach (var (area, surface) in ((SceneObject, MovieSurface)[])[(movieArea, movieController), (movieAreaFull, movieFullController)])
        {
            surface.Player.Stop();
            // The area stays until the player reports that it has stopped, not just until it has
            // been told to.
            yield return Wait.Until(() => surface.Player.Status == MovieStatus.Stop, "the film to stop");
            area.Active = false;
        }
    }
}
