using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The map of all activities.</summary>
public sealed class ActivityMapTests : ScreenTest
{
    [Fact]
    public void Dialogs_can_close_while_new_activities_load()
    {
        var dungeons = Data.DungeonQuests.Values.ToDictionary(static dungeon => dungeon, static dungeon => dungeon.DisplayOrder);
        foreach (var dungeon in dungeons.Keys) dungeon.DisplayOrder = -1;
        Open(NavigationUtil.Need("ActivityMap"));
        foreach (var (dungeon, order) in dungeons)
        {
            dungeon.DisplayOrder = order;
            dungeon.Gate2 = new() { VipSubscription = new() { Status = VipStatus.Either, Unlock = 1 } };
        }
        var map = (ActivityMapController)SceneManager.Instance.SceneController!;
        map.OnRefresh(null);
        var closing = map.StartRoutine(map.ModalDidDisappear(null!));
        Driver.Until(() => closing.Ended, "the refreshed map");
        Assert.Null(closing.Error);
    }
}
