using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Names the cards that are about to be used up, and asks before valuable ones are lost.</summary>
public sealed class CardLoss : IStaticLocalizer
{
    private static readonly LocalizedString
        CARD_LOSS_CONFIRM_FORMAT = LocalizedString.Create("CARD_LOSS_CONFIRM_FORMAT", "This uses up {0} for good."),
        CARD_LOSS_LEVEL_FORMAT = LocalizedString.Create("CARD_LOSS_LEVEL_FORMAT", "level\u00a0{0}"),
        CARD_LOSS_AND_MORE = LocalizedString.Create("CARD_LOSS_AND_MORE", "{0} and {1:N0} more");

    /// <summary>The maximum number of names in a text.</summary>
    private const int MaxNames = 6;

    /// <summary>The level from which an item counts as grown. Levels count from 0, where new items start.</summary>
    private const int GrownLevel = 9;

    /// <summary>Returns whether the player has powered up or awakened the hero.</summary>
    public static bool IsGrown(Profile.Hero hero) => hero.AwakeningLevel > 0 || hero.Level >= GrownLevel;

    public static bool IsGrown(Profile.Relic relic) => relic.Level >= GrownLevel;

    /// <summary>Returns whether a team uses one of the items.</summary>
    public static bool IsInUse(IEnumerable<object> items, HashSet<string> inUseIds) => items.Any(item => inUseIds.Contains(OwnedItems.IdOf(item)));

    /// <summary>
    /// Lists heroes, relics or scrolls, with notes on those that are in use or grown. These come first, since not all may have room.
    /// </summary>
    public static string NamesOf(IReadOnlyCollection<object> items, HashSet<string> inUseIds)
    {
        var best = items.OrderByDescending(item => inUseIds.Contains(OwnedItems.IdOf(item))).ThenByDescending(StrengthOf).Take(MaxNames);
        var names = string.Join(", ", best.Select(item => NameOf(item, inUseIds)));
        return items.Count > MaxNames ? CARD_LOSS_AND_MORE.Format(names, items.Count - MaxNames) : names;
    }

    /// <summary>
    /// Runs the action at once if there are no valuable items, otherwise after the player's consent. Further taps are ignored
    /// while a modal is loading. Run it on the screen that spends the items.
    /// </summary>
    /// <param name="actionName">The text of the button for it.</param>
    /// <param name="gain">What the cards bring, as a sentence.</param>
    public static IEnumerator Confirm(
        string title, IReadOnlyCollection<object> valuableItems, HashSet<string> inUseIds, string actionName, Action action, string gain = "")
    {
        if (ModalManager.Instance.ModalIsActive) yield break;
        if (valuableItems.Count > 0)
        {
            var loss = CARD_LOSS_CONFIRM_FORMAT.Format(NamesOf(valuableItems, inUseIds));
            var question = AlertViewModalModel.Ask(
                title, gain == "" ? loss : $"{loss}\n\n{gain}", $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", actionName,
                advisesAgainst: IsInUse(valuableItems, inUseIds));
            yield return question;
            if (!question.Value) yield break;
        }
        action();
    }

    private static (bool IsGrown, int Level, double Power) StrengthOf(object item) => item switch
    {
        Profile.Hero hero => (IsGrown(hero), hero.Level, hero.Power),
        Profile.Relic relic => (IsGrown(relic), relic.Level, relic.DisplayPower),
        _ => default,
    };

    private static string NameOf(object item, HashSet<string> inUseIds)
    {
        var (name, level) = item switch
        {
            Profile.Hero hero => (hero.Display, IsGrown(hero) ? hero.LevelDisplay : null),
            Profile.Relic relic => (relic.ConfigRelic.Display, IsGrown(relic) ? relic.LevelDisplay : null),
            _ => (((Scroll)item).Display, null),
        };
        List<string> notes = [];
        if (inUseIds.Contains(OwnedItems.IdOf(item))) notes.Add($"{LocalizedCardStrings.TEAM_ADD_HERO_IN_USE}");
        if (level is not null) notes.Add(CARD_LOSS_LEVEL_FORMAT.Format(level));
        if (item is Profile.Hero { AwakeningLevel: > 0 } awake) notes.Add(Util.Format("+{0:N0}", awake.AwakeningLevel));
        return notes.Count == 0 ? $"{name}" : $"{name} ({string.Join(", ", notes)})";
    }
}
