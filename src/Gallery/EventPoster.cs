using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Content that depends on an event.</summary>
public sealed class EventPoster : Component
{
    /// <summary>Shown before the event starts.</summary>
    [Set] public required SceneObject Locked { get; init; }

    /// <summary>Shown while the event is active.</summary>
    [Set] public required SceneObject Open { get; init; }

    [Set] public required EventInfoBanner Banner { get; init; }

    public void Follow(string eventId, EventEnabler enabler)
    {
        Show(Object, EventPhases.PreviewMainRecap);
        Show(Locked, EventPhases.Preview);
        Show(Open, EventPhases.Main);
        Banner.Setup([eventId], EventPhases.PreviewMainRecap);

        void Show(SceneObject poster, EventPhases phases)
        {
            var enabled = poster.Add<EventEnabledObject>();
            enabled.ShowWhile(new() { Event = new([eventId], phases) });
            enabler.RegisterEventEnabledObject(enabled);
        }
    }
}
