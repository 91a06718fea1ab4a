using System.Collections;
using System.Numerics;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>The leader of the main team, on the pedestal of the home screen. It answers a touch.</summary>
public partial class HomeStatueController : Component
{
    const string TouchClip = "TOUCHED";
    const int TouchedVoice = 31, Lines = 3;
    const double SecondsToRead = 4;

    [Authored] SceneObject statueShowPoint;
    [Authored] ButtonTouchEvent charaTouchArea;

    /// <summary>Lights that rise from the cracks, in the colour of the statue's type.</summary>
    [Authored] ParticleSystem embers;

    /// <summary>What the statue says when it is touched, beside its head.</summary>
    [Authored] Animator line;
    [Authored] Text lineText;

    StatueObject? statue, pedestal;
    Routine? talk;
    int said;
    BaseStatueInfo? shown;

    static StatueObjectManager Statues => StatueObjectManager.Instance;

    /// <summary>Waits until the leader stands there; without a main team there is nobody.</summary>
    public IEnumerator Show(IEnumerable<TeamInfo> teams)
    {
        if (teams.FirstOrDefault(static team =>
            team.IsMainTeam(dtMode: true))?.GetStatueInfo(TeamStatueRole.Leader) is not { IsValid: true } leader)
            yield break;
        shown = leader;
        yield return Statues.LoadStatue(leader.personalSituationId, LoadStatueResourceType.MyPage);
        yield return Statues.LoadPedestal(leader);
        pedestal = Statues.CreatePedestal(leader);
        pedestal?.Position = statueShowPoint.Position;
        statue = Statues.CreateObjectInstance(leader, LoadStatueResourceType.MyPage);
        if (statue is null)
            yield break;
        Place(statue, leader);
        embers.Figure = statue.Figure?.Surfaces[0];
        embers.Object.Active = true;
        charaTouchArea.clickCallEvent = _ => Touch();
    }

    /// <summary>Each statue has its own place, turn and camera.</summary>
    void Place(StatueObject statue, BaseStatueInfo leader)
    {
        var setting = StatueSettingTable.GetSettingParametor(leader.statueId);
        statue.Position = statueShowPoint.Position + Vector(setting?.myPagePos) * 0.01f;
        statue.Object.LocalRotation = statueShowPoint.Rotation * Space.Rotation(Vector(setting?.myPageRotation));
        if (setting is not null && Scenes.FindObject(setting.myPageCameraType) is { } anchor && Camera.Main is { } camera)
        {
            camera.Object.Position = anchor.Position;
            camera.Object.LocalRotation = anchor.Rotation;
        }

        static Vector3 Vector(List<int>? numbers) => numbers is [var x, var y, var z] ? new(x, y, z) : default;
    }

    void Touch()
    {
        if (statue?.PlayClip(TouchClip, 0.08f) != true)
            return;
        statue.Life?.Flare();
        GameSoundUtil.PlayStatueVoice(statue.VoiceKey, TouchedVoice);
        talk?.Stop();
        talk = Start(Talk());
    }

    /// <summary>Each touch brings the next of its lines.</summary>
    IEnumerator Talk()
    {
        lineText.Value = TextManager.Instance.GetString($"STATUE_LINE_{shown!.personalSituationId}_{said % Lines + 1}");
        said++;
        line.SetTrigger("In");
        yield return Wait.Seconds(SecondsToRead);
        line.SetTrigger("Out");
    }

    protected override void OnDestroyed()
    {
        if (statue is not null)
            Statues.DisposeObjectInstance(statue.Handle);
        if (pedestal is not null)
            Statues.DisposeObjectInstance(pedestal.Handle);
        if (shown is not null)
            Statues.UnLoadStatue(shown.personalSituationId, LoadStatueResourceType.MyPage);
    }
}
