/*
 * Puts a recorder in the place of the camera manager and notes which colour correction it was
 * given last, while causes come, overlap and go. Each entry in the list of looks follows one
 * change, so the expected row reads as a history of the fight.
 */
using Qov.Tests.Screens;
using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov.Tests.Battle;

/// <summary>What colours the whole picture of a fight.</summary>
public class ColourTests : ScreenTest
{
    sealed class Seen : ICameraManager
    {
        public COLOR_CORRECTION_TYPE CurrentColorCorrectionType { get; private set; } = OFF;
        public COLOR_CORRECTION_TYPE BattleColor => CameraManager.Instance.BattleColor;

        public void SetColorCorrectionCurvesType(COLOR_CORRECTION_TYPE type, bool onFinalFrm) => CurrentColorCorrectionType = type;
    }

    /// <summary>Time that stands still comes before somebody's presence. A flash in between gives the picture back to what holds
    /// on.</summary>
    [Fact]
    public void The_strongest_cause_is_seen()
    {
        ModelTable.Use(new() { param = [new() { modelId = "dread", yasmorthScreen = true }] });
        BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
        var seen = new Seen();
        CameraManagerProxy.CurrentManager = seen;
        List<COLOR_CORRECTION_TYPE> looks = [Next()];
        var dread = ActionWorld.Fighter(CharacterSide.Enemy);
        dread.SetCharacterId("dread");
        looks.Add(Next());
        BattleManager.Instance.timeStopManager.TryBeginTimeStop(dread, 30, cannotReverse: false, playTimeStopTimeline: true);
        looks.Add(Next());
        // These two calls reach the recorder at once, so the looks are read without a frame in
        // between. OFF ends just the flash: the time stop still holds and shows again.
        BattleColorCorrectionCurveManager.Instance.SetColor(ON_RUSQUAFF);
        looks.Add(seen.CurrentColorCorrectionType);
        BattleColorCorrectionCurveManager.Instance.SetColor(OFF);
        looks.Add(seen.CurrentColorCorrectionType);
        BattleManager.Instance.timeStopManager.EndAllTimeStop();
        dread.Object.Active = false;
        looks.Add(Next());
        // The proxy is static, so the recorder would otherwise stay in place for the tests that
        // follow.
        CameraManagerProxy.CurrentManager = null;
        Assert.Equal([OFF, ON_YASMORTH, ON_TIMESTOP, ON_RUSQUAFF, ON_TIMESTOP, OFF], looks);

        COLOR_CORRECTION_TYPE Next()
        {
            // Causes that hold on are looked up as frames pass, so two are run before the colour
            // is read.
            Game.Step();
            Game.Step();
            return seen.CurrentColorCorrectionType;
        }
    }
}
