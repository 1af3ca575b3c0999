using Vantorial.Engine;

namespace QV;

/// <summary>The queue of modals that open by themselves.</summary>
public sealed class AutomaticModals
{
    private readonly List<AutomaticModal> _all = [];

    /// <summary>Kinds that never open. Tests mute what would get in their way.</summary>
    public HashSet<ModalOrder> Muted { get; } = [];

    public void Add(AutomaticModal modal)
    {
        _all.Add(modal);
        _all.Sort((a, b) => a.Order.CompareTo(b.Order));
    }

    /// <summary>Returns those that are due, in their order. Each is asked only when the enumeration reaches it.</summary>
    public static IEnumerable<AutomaticModal> Due(ModalMoment moment, SceneModel screen, IReadOnlyList<SceneRecord> modals)
    {
        var queue = World.Current.Service<AutomaticModals>();
        return ProfileManager.Player is null ? [] : queue._all.Where(modal => modal.Moments.HasFlag(moment) && !queue.Muted.Contains(modal.Order) && modal.IsDue(screen, modals));
    }
}
