using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Runs three repeating events one after another. Their posters appear, open, close and disappear with the events.
/// </summary>
public sealed class EventsPage : Component
{
    // In seconds.
    private const int Preview = 5, Main = 8, Recap = 4, Round = 24;

    [Set] public required EventEnabler Enabler { get; init; }
    [Set] public required SceneObject Posters { get; init; }

    protected override void OnCreated()
    {
        var posters = Posters.GetAllBelow<EventPoster>(inactiveToo: true);
        var data = ConfigManager.Data ?? new Data();
        data.Events ??= [];
        ConfigManager.Instance.Use(data);
        var first = ServerTimeManager.Instance.GetUTC().AddSeconds(-Round);
        foreach (var (number, poster) in posters.Index())
        {
            DateTimeUTC At(int seconds) => DateTimeUTC.FromDateTime(first.AddSeconds(number * Round / posters.Count + seconds));
            data.Events[poster.Name] = new(poster.Name, At(0), At(Preview), At(Preview + Main), At(Preview + Main + Recap), Round, parentEventId: "");
            poster.Follow(poster.Name, Enabler);
        }
    }
}
