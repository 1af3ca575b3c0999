using Vantorial.Engine;

namespace QV.Tests.UI;

public sealed class PoolTests : PageTest
{
    private readonly SceneObject _row;

    public PoolTests()
    {
        _row = Place("Row", 0, 0, 100, 20);
        _row.Active = false;
    }

    [Fact]
    public void The_object_that_was_idle_longest_is_reused_first()
    {
        var pool = new ObjectPool(_row, 2, Page);
        var (first, second) = (pool.PooledObjects[0], pool.PooledObjects[1]);
        Assert.Equal(first, pool.SpawnObject());
        Assert.Equal(("Row(Spawned)", true), (first.Name, first.Active));
        pool.PoolObject(first);
        pool.PoolObject(first);
        Assert.Equal([second, first], pool.PooledObjects);
        Assert.Equal(("Row(Pooled)", false), (first.Name, first.Active));

        second.Destroy();
        Assert.Equal(first, pool.SpawnObject());
        Assert.Null(pool.SpawnObject(onlyFromPool: true));
        Assert.True(pool.SpawnObject().Active);

        first.Destroy();
        pool.SpawnObject();
        Assert.DoesNotContain(first, pool.AliveObjects);
    }

    [Fact]
    public void A_list_parks_its_first_idle_rows_and_deactivates_the_others()
    {
        var pool = new ObjectPool(_row, 0, Page);
        pool.OptimizeForUi(3, Page.Rect);
        var rows = Enumerable.Range(0, 5).Select(_ => pool.SpawnObject()).ToList();
        foreach (var row in rows) pool.PoolObject(row);
        Assert.Equal([true, true, true, false, false], rows.Select(row => row.Active));
        Assert.All(rows, row => Assert.Equal(LayoutUtils.OffscreenPositionFromRT(Page.Rect), row.Rect.AnchoredPosition));
    }

    [Fact]
    public void A_pool_only_accepts_its_own_objects()
    {
        var (pool, other) = (new ObjectPool(_row, 0, Page), new ObjectPool(_row, 0, Page));
        var (kept, returned) = (pool.SpawnObject(false, track: false)!, pool.SpawnObject(false, track: false)!);
        pool.PoolUntrackedObject(kept);
        other.PoolUntrackedObject(returned);
        Assert.Equal([kept], pool.PooledObjects);
        Assert.False(returned.IsAlive());
        other.PoolObject(kept);
        Assert.False(kept.IsAlive());
    }

    [Fact]
    public void A_pooled_view_is_cleared_and_loses_added_objects()
    {
        _row.Add<Forgetful>();
        _row.Add(new Machine
        {
            Graph = MachineGraph.Parse("""<Machine><State name="unlit"><On event="Burn" to="burning"/></State><State name="burning"/></Machine>""")
        });
        new SceneObject("part", _row).Add<Forgetful>();
        var pool = new ObjectPool(_row, 0, Page);
        pool.OptimizeForUi(3, Page.Rect);
        var view = pool.SpawnObject().Need<Forgetful>();
        var guest = new SceneObject("guest", view.Object) { Tag = PoolableObject.DestroyOnPool };
        var machine = view.Object.Get<Machine>()!;
        machine.Send("Burn");
        view.Destroy();
        Assert.Equal("unlit", machine.StateName);
        view.Destroy();
        Assert.True(view.IsPooled);
        Assert.False(guest.IsAlive());
        Assert.Equal([2, 1], view.Object.GetAllBelow<Forgetful>(inactiveToo: true).Select(part => part.Forgot));
        Assert.Equal([view.Object], pool.PooledObjects);
    }

    [Fact]
    public void A_purge_keeps_the_requested_number_of_objects()
    {
        var pool = new ObjectPool(_row, 6, Page);
        var all = pool.PooledObjects.ToList();
        pool.Purge(2);
        Assert.Equal(all[..2], pool.PooledObjects);
        Assert.Equal([true, true, false, false, false, false], all.Select(item => item.IsAlive()));
        pool.PreSpawnObjects(5);
        Assert.Equal(5, pool.PooledObjects.Count);
    }

    private sealed class Forgetful : PoolableObject
    {
        public int Forgot { get; private set; }

        public override void ResetForPool() => Forgot++;
    }
}
