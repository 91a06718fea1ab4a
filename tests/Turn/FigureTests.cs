using System.Numerics;
using static Qov.CameraExShakeParameter;
using static Qov.dtbattle.CameraManager.Beginning;
using static Qov.dtbattle.CameraManager.Past;
using static Qov.dtbattle.CameraInterpolationMode;

namespace Qov.dtbattle.Tests;

/// <summary>What figures and the camera of the turn battle reckon.</summary>
public sealed class FigureTests
{
    [Theory]
    [InlineData(1001, "30 30 40", "300 300 400")] // what rounding leaves isn't made up
    [InlineData(100, "60 60", "60 40")] // never more than there is
    [InlineData(5, "50 50", "2 2")]
    public void DamageIsSplitOverTheHits(long total, string rates, string hits)
    {
        var blows = new List<long>();
        SkillDamage.Split(total, [.. rates.Split(' ').Select(int.Parse)], blows);
        Assert.Equal(hits, string.Join(' ', blows));
    }

    /// <summary>Whom a skill has called does his share in his own blows.</summary>
    [Fact]
    public void EachOfThoseWhoAreCalledDoesHisShare()
    {
        var blows = new List<long>();
        SkillDamage.Split(1001, [30, 30, 40], [[100], [50, 50], [100]], blows);
        Assert.Equal([300, 150, 150, 400], blows);
    }

    /// <summary>A way so short that no step changes anything would never end.</summary>
    [Fact]
    public void WhoIsNearlyThereIsThere()
    {
        var goal = new Vector3(0.7189151f, 0, 7.379f);
        Assert.Equal(goal, CharacterProxy.Approach(goal with { X = 0.71891505f }, goal, step: 4e-9f));
        Assert.Equal(new Vector3(0, 0, 1), CharacterProxy.Approach(default, new(0, 0, 4), step: 1));
    }

    /// <summary>Who strikes goes to the edge of his range, from too near backwards.</summary>
    [Theory]
    [InlineData(5, 2)]
    [InlineData(2, 0)]
    [InlineData(1, -0.5f)]
    public void SomebodyGoesWhereHisSkillReaches(float distance, float way)
    {
        Assert.Equal(way, CharacterProxy.WayIntoRange(distance, 150, 300));
        Assert.Equal(way, CharacterProxy.WayIntoRange(distance, 300, 150));
    }

    [Theory]
    [InlineData(Nothing, true, Default, Cut)] // nothing to glide from
    [InlineData(Framing, true, Default, Stay)]
    [InlineData(Framing, true, None, Cut)]
    [InlineData(Framing, false, Default, Glide)]
    [InlineData(Shot, true, Default, Cut)] // also to where it was before
    [InlineData(ShotThatGlides, false, Default, Glide)]
    public void AFramingGlidesCutsOrStays(CameraManager.Past past, bool isSame, CameraInterpolationMode wanted,
        CameraManager.Beginning expected) =>
        Assert.Equal(expected, CameraManager.ChooseBeginning(past, isSame, wanted));

    /// <summary>The camera swings around what it looks at the short way, and keeps its distance.</summary>
    [Fact]
    public void TheCameraGoesAroundWhatItLooksAt()
    {
        var from = new CameraPose(new Vector3(-1, 0, -4), default, 40);
        var to = new CameraPose(new Vector3(1, 0, -4), default, 40);
        var half = CameraPose.Blend(from, to, 0.5f);
        Assert.Equal(0, half.Position.X, 3);
        Assert.Equal(-MathF.Sqrt(17), half.Position.Z, 3);
    }

    /// <summary>Whoever matters is seen from head to foot, and no panel of the display covers him.</summary>
    [Theory]
    [InlineData("0 0")] // near enough already
    [InlineData("-2 3, 2 3, 0 3, 0 -3")]
    [InlineData("-6 8, 4 -1")]
    public void TheCameraKeepsThemBetweenThePanels(string places)
    {
        var subjects = places.Split(", ").Select(static place => place.Split(' ').Select(float.Parse).ToArray())
            .Select(static place => new Vector4(place[0], 0, place[1], 1.9f)).ToList();
        var wanted = new CameraPose(new(-3, 1.6f, -5), new(0, 0.9f, 0), 36);
        var pose = FreeView.Acting.Fit(wanted, subjects);
        Assert.InRange(Vector3.Distance(wanted.LookAt - wanted.Position, pose.LookAt - pose.Position), 0, 0.001f);
        var view = new Viewpoint(pose.Position, Space.Look(pose.LookAt - pose.Position))
        {
            FieldOfView = 36, Near = 0.1f, Far = 100, Size = new(Picture.Width, Picture.Height),
        };
        foreach (var subject in subjects)
            for (int height = 0; height < 2; height++)
            {
                var seen = view.ToPicture(subject.AsVector3() + new Vector3(0, height * subject.W, 0));
                Assert.InRange(seen.X / Picture.Width, FreeView.Acting.Left - 0.01f, FreeView.Acting.Right + 0.01f);
                Assert.InRange(seen.Y / Picture.Height, FreeView.Acting.Bottom - 0.01f, FreeView.Acting.Top + 0.01f);
            }
    }

    /// <summary>Stopped in the middle of its beginning, a shake fades from the strength that it has.</summary>
    [Fact]
    public void AShakeFadesFromWhereItIs()
    {
        var shake = new CameraExShakePlayer();
        var still = new OscillateParam(0, 1);
        shake.Play(new ParamItem(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_1, 1, -1, 0.2f, 0.4f, still, still));
        shake.Update(0.1f);
        shake.Stop(immediately: false);
        shake.Update(0.19f);
        Assert.True(shake.Playing);
        shake.Update(0.02f);
        Assert.False(shake.Playing);
    }

    /// <summary>A team's own places are the other's seen from its side; what belongs to the room is the same for both.</summary>
    [Theory]
    [InlineData(13, TeamType.Player, "Pos_13")]
    [InlineData(13, TeamType.Enemy, "Pos_12")]
    [InlineData(0, TeamType.Enemy, "Pos_01")]
    [InlineData(14, TeamType.Enemy, "Pos_16")]
    [InlineData(5, TeamType.Enemy, "Pos_05")]
    public void PlacesAreNumberedFromBothSides(int number, TeamType team, string name) =>
        Assert.Equal(name, AreaPositions.NameOf(number, team));

    /// <summary>Who acts again at once doesn't walk back first; an assist lets everybody go.</summary>
    [Theory]
    [InlineData(true, TeamType.Player, true, false, DTBattleButtonType.Attack, true)]
    [InlineData(true, TeamType.Player, false, false, DTBattleButtonType.Attack, false)]
    [InlineData(true, TeamType.Player, false, true, DTBattleButtonType.Attack, true)]
    [InlineData(true, TeamType.Enemy, false, false, DTBattleButtonType.Attack, true)]
    [InlineData(true, TeamType.Enemy, false, false, DTBattleButtonType.Assist, false)]
    [InlineData(false, TeamType.Enemy, true, true, DTBattleButtonType.Attack, false)]
    public void WhoActsAgainStaysWhereHeIs(bool isSame, TeamType team, bool hasNext, bool isAuto, DTBattleButtonType button, bool stays)
    {
        var actor = new ObjectHandle { Id = 7 };
        var next = isSame ? actor : new ObjectHandle { Id = 8 };
        Assert.Equal(stays, CharacterProxyManager.StaysForNextTurn(new(hasNext, button, isAuto, next, team, actor, team)));
    }
}
