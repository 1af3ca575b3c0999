using System.Collections;
using QV.Config;

namespace QV;

/// <summary>What the player selects a card for: a slot of a team, of the defenders or of the profile, or an awakening. Each kind is a class.</summary>
public abstract class CardSelection
{
    protected static Profile.Player Player => ProfileManager.Player;
    protected static CardFilterManager Filters => CardFilterManager.Instance;
    protected static string InUse => $"{LocalizedCardStrings.TEAM_ADD_HERO_IN_USE}";

    public int TeamGroupIndex { get; init; }
    public int TeamIndex { get; init; } = -1;

    /// <summary>The slot that gets the card.</summary>
    public int Position { get; init; } = -1;

    /// <summary>The battle that the team is for, if any.</summary>
    public ISituationProvider? Activity { get; init; }

    /// <summary>The id of the card in the slot, if any.</summary>
    public abstract string? Occupant { get; }

    public abstract string Title { get; }
    public abstract string Subtitle { get; }
    public virtual string AnalyticsDetails => "";

    /// <summary>Shown if the player owns no such card. Null if that can't happen.</summary>
    public abstract LocalizedString? NothingOwned { get; }

    /// <summary>The cards, if they can't be filtered.</summary>
    public virtual IReadOnlyList<object> Cards => [];

    /// <summary>The filter for the cards of this kind. Null if they can't be filtered.</summary>
    public abstract CardFilterSpec? Filter { get; }

    public abstract LocalizedString FilterTitle { get; }

    /// <summary>Keeps the player's settings for all screens with such cards.</summary>
    public abstract void StoreFilter(CardFilterSpec chosen);

    /// <summary>Returns the note on a card, such as "In Use", and whether it can be selected.</summary>
    public abstract (string? Note, bool CanChoose) StateOf(object item);

    /// <summary>Returns the steps that put a card into the slot, and wait for the server's confirmation.</summary>
    public abstract IEnumerator Put(object item);

    /// <summary>Opens the card's page, where it can be selected too.</summary>
    /// <param name="candidates">The cards that can be selected. The player can turn to them.</param>
    /// <param name="selected">Called when a card was selected there.</param>
    public abstract void Inspect(object item, List<object> candidates, Action<object> selected);
}
