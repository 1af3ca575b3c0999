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

    [Fact]
    public void The_same_part_of_the_map_stays_in_view_when_a_modal_closes()
    {
        Open(NavigationUtil.Need("ActivityMap"));
        var view = ((ActivityMapController)SceneManager.Instance.SceneController!).ScrollRect;
        view.VerticalNormalizedPosition = 0.2f;
        ModalManager.Instance.PushModal(NavigationUtil.Need("Store/Gem"));
        Settle();
        var (old, place) = (Building(), PlaceOf(Building()));
        ModalManager.Instance.PopModal();
        // Every frame counts, since a single one is visible as a flash.
        for (var frames = 0; frames < 10; frames += old.IsAlive() ? 0 : 1)
        {
            World.Run();
            Assert.Equal(place, PlaceOf(Building()), 1f);
        }

        SceneObject Building() => Driver.Below<DungeonQuestView>()[0].Object;
        static float PlaceOf(SceneObject building) => building.Rect.GetCenterWorldPosition().Y;
    }
}
