using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>"/gasha/": the draws can be looked at. Drawing shows a prize and gives nothing.</summary>
public static class GashaRules
{
    static GashaListResponse.GashaInfo? Find(Call call, int id) => call.World.Gashas.FirstOrDefault(gasha => gasha.gashaId == id);

    public static GashaListResponse gasha_list(GashaListRequest request, Call call) =>
        new() { gashaList = [.. call.World.Gashas], itemList = call.ItemsLong(), userInfo = call.UserInfo() };

    public static GashaPlayResponse gasha_play(GashPlayRequest request, Call call)
    {
        if (Find(call, request.gashaId) is not { } gasha)
            return new() { status = Status.E_GASHA_ID_NOT_EXIST };
        int draws = request.countType == GashaPlayCountType.Multi ? gasha.drowNumMulti : 1;
        return new() { userInfo = call.UserInfo(), getResultList = [.. Enumerable.Range(0, draws).Select(i => Prize(i, call))] };
    }

    static GashaPlayResponse.GashaResult Prize(int number, Call call)
    {
        var statue = call.World.Statues.Values.ElementAt(number % call.World.Statues.Count);
        return new()
        {
            dataType = ServerDataType.Statue,
            dataInfo = new() { statueInfo = call.Statue(new OwnedStatue { statueId = statue.statueId }) },
            level = 1,
            effectInfo = new() { statueEffectInfo = new() { sillPatern = GashaColorPattern.Normal, bgNum = GashaStageTime.Yoru } },
        };
    }

    public static GetBoxGashaResponse get_box_gasha(GetBoxGashaRequest request, Call call) => new() { html = "<h1>The box</h1><p>It is empty.</p>" };
    public static ResetBoxGashaResponse reset_box_gasha(ResetBoxGashaRequest request, Call call) => new();

    public static GashaDetailResponse gasha_detail(GashaDetailRequest request, Call call) => new()
    {
        gashaList = [.. call.World.Gashas.Select(static gasha => new GashaDetailResponse.GashaInfo { gashaId = gasha.gashaId, start = gasha.start, end = gasha.end, gashaDetailUrl = gasha.gashaDetailUrl })],
    };
}
