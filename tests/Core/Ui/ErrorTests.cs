/*
 * Checks how ErrorManager builds the code shown for a failed request, and that a first error is
 * not replaced or followed by those it causes. The first test only reads the manager's fields, the
 * second goes through the Error scene back to the start.
 */
using Qov.Tests.Screens;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Ui;

public class ErrorTests : ScreenTest
{
    /// <summary>
    /// The S part is missing for E_UNKNOWN and the H part for 200. The number after H is four times
    /// the HTTP status: 404 gives 1616, 500 gives 2000.
    /// </summary>
    [Theory]
    [InlineData(Status.E_UNKNOWN, 404, "E_00000011_H_1616", true)]
    [InlineData(Status.E_UNKNOWN, 0, "E_00000011_H_0", true)]
    [InlineData(Status.E_NG, 200, "E_00000011_S_10001", true)]
    [InlineData(Status.E_CLAN_RESTRICT, 200, "S_50105", true)] // the text's label has no number
    [InlineData(Status.E_USER_BLOCKED, 200, "S_10109", false)]
    [InlineData(Status.E_CLAN_NOT_DONATION_ITEM, 500, "E_00000011_S_50118_H_2000", true)] // without a row of its own
    public void ErrorCodeTellsTextStatusAndHttp(Status status, int http, string code, bool shown)
    {
        var error = ErrorManager.Instance;
        error.SetHttpError(ErrorReasonType.ConnectError, status, http, null);
        error.SetHttpError(ErrorReasonType.TimeOut, Status.E_NG, 500, null); // only a consequence
        Assert.Equal((code, shown), (error.errorCodeStr, error.showErrorCode));
    }

    [Fact]
    public void OnTheWayToTheTitleErrorsAreOnlyConsequences()
    {
        ErrorManager.Instance.SetError(ErrorReasonType.Load, "ERROR_TEXT_00000005", null, null, true);
        Assert.True(Game.StepUntil(() => Scenes.Find("Error") is { IsLoaded: true }, 1));
        ErrorManager.Instance.StartLoadSceneFromError();
        // Errors keep coming on ten frames while the way back is loading; if one were taken, the
        // Error scene would be left among the loaded ones.
        for (int i = 0; i < 10; i++)
        {
            ErrorManager.Instance.SetError(ErrorReasonType.Load, "ERROR_TEXT_00000005", null, null, true);
            Game.Step();
        }
        StepUntilIdle();
        Assert.Equal("InitialLoad", LoadedScenes);
    }
}
