/*
 * Checks the order in which managers are called, the complete numbering of the real ones, and a
 * pool whose objects die with their scene. Small recording managers write their hooks into one
 * shared list, which is then compared as a single line. The real managers run a hundred frames
 * that may not allocate.
 */
namespace Qov.Tests.Framework;

public class ManagerTests : EngineTest
{
    /// <summary>
    /// Static, as the managers are made by their own CreateInstance and share no other object; the
    /// test empties it first.
    /// </summary>
    static readonly List<string> calls = [];

    abstract class Recorder<T> : BaseSingleton<T> where T : Recorder<T>, new()
    {
        void Note(string hook) => calls.Add($"{typeof(T).Name}.{hook}");
        public override void Init() => Note("Init");
        public override void OnFrame() => Note("Frame");
        public override void OnFrameEnd() => Note("End");
        public override void OnFixedStep() => Note("Step");
    }

    class A : Recorder<A>;
    class B : Recorder<B>
    {
        public override void OnFrame()
        {
            // Noted before the throw, so that the failed call appears in the list too.
            base.OnFrame();
            throw new InvalidOperationException("B fails");
        }
    }
    class C : Recorder<C>;
    class D : Recorder<D>;

    [Fact]
    public void EachListHasAnOrderOfItsOwnAndOneFailureSilencesNobody()
    {
        calls.Clear();
        bool useD = false;
        // The first number orders creation and Init; Frame, FrameEnd and FixedStep each order a
        // list of their own, and who gives no number isn't in it. The entries are shuffled on
        // purpose. C and D share place 3, and When picks one of them.
        var lists = new ManagerLists(
        [
            new(3, C.CreateInstance, Frame: 3, When: () => !useD),
            new(1, A.CreateInstance, Frame: 2, FrameEnd: 2),
            new(4, D.CreateInstance, Frame: 3, When: () => useD),
            new(2, B.CreateInstance, Frame: 1, FrameEnd: 1, FixedStep: 1),
        ]);
        Assert.Empty(calls); // all exist before the first hook

        lists.Each(manager => manager.Init());
        lists.FixedStep();
        lists.Frame();
        // When is asked anew in each frame, so D takes the place of C without new lists.
        useD = true;
        lists.Frame();
        lists.FrameEnd();

        Assert.Equal("A.Init B.Init C.Init D.Init B.Step B.Frame A.Frame C.Frame B.Frame A.Frame D.Frame B.End A.End",
            string.Join(' ', calls));
        Assert.All(TakeErrors(), error => Assert.Contains("B fails", error));
    }

    [Fact]
    public void AllLayersTogetherFillEveryPlaceAndIdleFramesAllocateNothing()
    {
        MenuLayer.Register();
        var places = ManagerRegister.Places.ToList();
        // No number may be missing or given twice. In the lists below a place may be shared, hence
        // Distinct, and 0 means not in the list.
        Assert.Equal(Enumerable.Range(1, 68), places.Select(place => place.Number));
        Assert.Equal(Enumerable.Range(1, 38), places.Select(place => place.Frame).Where(place => place > 0).Distinct().Order());
        Assert.Equal(Enumerable.Range(1, 6), places.Select(place => place.FrameEnd).Where(place => place > 0).Distinct().Order());

        new SceneObject("Manager").Add<QovManager>();
        // The first frames may still allocate what is made once; they are over before the
        // measuring begins.
        for (int i = 0; i < 20; i++)
            Game.Step();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            Game.Step();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void PoolReplacesObjectsThatDiedWithTheScene()
    {
        var battle = new SceneObject("Battle");
        var pool = new ObjectPoolManager<SceneObject>();
        pool.Init(2, NotEnoughMode.None, () => new SceneObject("effect"));
        pool.BorrowObject()!.SetParent(battle);
        var idle = pool.BorrowObject();
        // Given back but still below the battle, so this one dies idle while the other dies lent.
        idle!.SetParent(battle);
        pool.ReturnObject(idle);
        battle.Destroy();
        Game.Step();

        Assert.All([pool.BorrowObject(), pool.BorrowObject()], item => Assert.True(item.Exists()));
        // Replacing the dead doesn't make the pool larger: two are lent, and a third isn't to be
        // had.
        Assert.Null(pool.BorrowObject());
    }
}
