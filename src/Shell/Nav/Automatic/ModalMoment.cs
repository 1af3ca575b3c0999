namespace QV;

/// <summary>The moments at which modals may open by themselves.</summary>
[Flags]
public enum ModalMoment
{
    /// <summary>The next screen is loaded, but not laid out yet. The transition waits until the player has closed the modal.</summary>
    BeforeScreen = 1,

    /// <summary>The next screen is about to animate in. The transition waits here too.</summary>
    Appearing = 2,

    /// <summary>The screen has arrived. Modals that were open before stay on top.</summary>
    Arrived = 4,

    /// <summary>A modal was dismissed: what the player still has to see goes on top of the stack.</summary>
    Dismissed = 8,

    /// <summary>The last modal has disappeared.</summary>
    Closed = 16,

    /// <summary>The player has gained experience while no modal was open.</summary>
    XpGained = 32,
}
