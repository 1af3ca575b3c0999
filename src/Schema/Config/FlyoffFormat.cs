using System.Globalization;
using System.Text.RegularExpressions;

namespace QV.Config;

public partial class FlyoffFormat : IConfigSetupKey
{
    public const string DefaultKey = "Default";

    /// <summary>The style of regular hits, and of the selected enemy's health.</summary>
    public const string NoStyle = "";

    private Data _data = null!;

    public Asset? Animation { get; private set; }

    public void Setup(Data data, string key)
    {
        _data = data;
        FlyoffFormatId = key;
        Animation = null;
        if (!string.IsNullOrEmpty(AnimationAssetId)) data.FlyoffAssets.Add(Animation = data.Assets[AnimationAssetId]);
        if (RangeMaxAsDouble < 0) RangeMaxAsDouble = double.MaxValue;
        if (key == DefaultKey) data.DefaultFlyoff = this;
    }

    /// <summary>Formats the number, for example with "{damage:+} {heroaffinity} {skill}". Places can have a width, as in "{damage,8:N0}".</summary>
    public string Format(double flyoffPoints, AffinityID heroAffinity, string skillDisplay) =>
        Place().Replace(FormatString.LocalizedValue ?? "", place =>
        {
            var text = place.Groups[1].Value switch
            {
                "damage" => _data.Context.Write(flyoffPoints, place.Groups[3].Value),
                "heroaffinity" => _data.Affinities.GetValueOrDefault(heroAffinity)?.Display.LocalizedValue ?? "",
                _ => skillDisplay,
            };
            return string.Format(CultureInfo.InvariantCulture, $"{{0{place.Groups[2].Value}}}", text);
        });

    [GeneratedRegex(@"\{(damage|heroaffinity|skill)(, *-?\d+)?(?::([^{}]*))?\}")]
    private static partial Regex Place();
}
