using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Chooses where a guild or a player is at home.</summary>
public sealed class LocationPicker : GuildPicker, IStaticLocalizer
{
    internal static readonly LocalizedString CHOOSE_LOCATION = LocalizedString.Create("BLANK_LOCATION", "CHOOSE LOCATION");

    private const string Prefab = "guilds/locationPicker";

    /// <summary>The places begin to appear when the dialog has almost opened.</summary>
    private const float Delay = 0.2f, CellDelay = 0.02f;

    /// <param name="focusedLocationId">The present place, if there is one.</param>
    /// <param name="showAny">Whether to offer "anywhere", for searches.</param>
    /// <returns>The id of the place.</returns>
    public static ModalAnswer<string> Open(string? focusedLocationId, bool showAny) =>
        new(onLocationPressed => Open<LocationPicker>("ChooseLocationModal", CHOOSE_LOCATION, Prefab, picker =>
        {
            picker.Setup(SectionsOf(ConfigManager.Data, showAny), focusedLocationId, (id, _) => onLocationPressed(id));
            foreach (var (index, cell) in picker.TableRect.VisibleRows().SelectMany(static row => row).Index()) cell.FadeIn(Delay + index * CellDelay);
        }));

    /// <summary>Returns the ids of the places that can be chosen, in their groups.</summary>
    internal static List<List<string>> SectionsOf(Data data, bool showAny) =>
    [
        .. data.Locations.Values.Where(location => !location.HideInUi || (showAny && location.LocationId == data.GuildSettings.AnyLocationId))
            .OrderBy(static location => location.DisplayOrder).GroupBy(static location => location.Section).OrderBy(static section => section.Key)
            .Select(static section => section.Select(static location => location.LocationId).ToList()),
    ];

    protected override void Show(GuildInfo guild, string id) => guild.LocationId = id;
}
