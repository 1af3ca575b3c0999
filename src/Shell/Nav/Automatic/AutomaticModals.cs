using Vantorial.Engine;

namespace QV;

/// <summary>The queue of modals that open by themselves.</summary>
public sealed class AutomaticModals
{
    private readonly List<AutomaticModal> _all = [];

    /// <summary>Modals that never open. Tests use it to disable those that would interfere.</summary>
    public HashSet<ModalOrder> Muted { get; } = [];

    public void Add(AutomaticModal modal)
    {
        _all.Add(modal);
        _all.Sort((a, b) => a.Order.CompareTo(b.Order));
    }

    /// <summary>
    /// Returns the due modals in order. Each condition is evaluated only when the enumeration reaches it.
    /// </summary>
    public static IEnumerable<AutomaticModal> Due(ModalMoment moment, SceneModel screen, IReadOnlyList<SceneRecord> modals)
    {
        var queue = World.Current.Service<AutomaticModals>();
        return ProfileManager.Player is null
            ? []
            : queue._all.Where(modal => modal.Moments.HasFlag(moment) && !queue.Muted.Contains(modal.Order) && modal.IsDue(screen, modals));
    }
}
