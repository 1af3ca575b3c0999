using System.Globalization;
using QV.Profile;

namespace QV;

/// <summary>
/// What records ask about besides the configuration that they were set up with: the time, whose game it is, and what the
/// device has to offer. Game and server each hang their own on the configuration.
/// </summary>
public class Circumstances
{
    /// <summary>Of records that nobody has set up: the device's clock, and nobody who plays.</summary>
    public static readonly Circumstances Default = new();

    private readonly HashSet<string> _told = [];

    /// <summary>By the server's clock.</summary>
    public virtual DateTime Now => DateTime.UtcNow;

    /// <summary>Seconds since the program began.</summary>
    public virtual double RealTime => 0;

    /// <summary>Who plays. None where many players are looked after.</summary>
    public virtual Player? Player => null;

    /// <summary>What is known of recipes, for the one who plays.</summary>
    public virtual CraftingCache? CraftingCache => null;

    /// <summary>Heroes as they are in battle. None where nobody fights.</summary>
    public virtual IBattleModels? BattleModels => null;

    public virtual string Language => "English";

    public virtual bool HasRewardedAds => false;

    /// <summary>Whether texts show which of their parts come from formulas.</summary>
    public virtual bool MarksValues => false;

    /// <summary>A value in a text, written as its format says.</summary>
    public virtual string Write(object value, string format) => string.Format(CultureInfo.CurrentCulture, $"{{0:{format}}}", value);

    public virtual void Tell(string text) { }

    public virtual void Warn(string text) { }

    public virtual void Error(string text) { }

    /// <summary>For what is asked again and again.</summary>
    public void ErrorOnce(string text)
    {
        lock (_told)
            if (!_told.Add(text)) return;
        Error(text);
    }
}
