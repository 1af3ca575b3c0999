namespace QV.Content;

/// <summary>Screens whose pictures, figures, sounds and views are in the bundles of downloads/.</summary>
public sealed partial class Home
{
    /// <returns>The template ids for the programme.</returns>
    private IEnumerable<string> TourPlaces()
    {
        yield return Guest("interval", "The gramophone", "The orchestra is having coffee. A record plays.", "headphones", "tour/interval",
            ("music", "interval"), ("text", "Nettie leads. Sir Pennywhistle has been told that this is a duel."));
        yield return Guest("winter_square", "The winter square", "Please keep the doors shut.", "download", "tour/winter",
            ("stage", "stages/winter_square"), ("text", "The snow is cut by hand. No two flakes are alike, says the man with the scissors."));
        var snow = Tile("snow", "tour/snow");
        yield return Guest("winter_guest", "Tansy on ice", "For one winter only, in a new coat.", "heroes", "tour/skater",
            ("stage", "stages/winter_square"), ("figure", "figures/heroes/tansy_in_winter"), ("snow", snow), ("text", "The ninth lantern has never gone out. It has been dropped twice today."));
        string[] posters =
        [
            Poster("tansy", "TANSY WICK", "#ff7a2a"), Poster("grandroot", "OLD GRANDROOT", "#5cc04a"), Poster("marisol", "MARISOL REEF", "#3aa8f0"),
            Poster("lucien", "LUCIEN SPARROW", "#ffc426"), Poster("corvin", "CORVIN QUILL", "#b07af0"),
        ];
        yield return Guest("posters", "Posters of the company", "Five stars, still wet from the press.", "camera", "tour/posters",
            ("tiles", $"<{string.Join(',', posters)}>"), ("text", "Corvin has written his own review. It is not good."));
        yield return Guest("attic_of_stars", "The attic of stars", "A guest from far away. It comes by post.", "download", "tour",
            ("stage", "stages/attic_of_stars"), ("text", "Where the planets hang on strings until somebody needs a night."));
        yield return Guest("thorn_garden", "The thorn garden", "It travels with its own roses.", "download", "tour",
            ("stage", "stages/thorn_garden"), ("text", "Mind your cape. The roses have scissors too."));
    }

    private string Poster(string id, string name, string color) =>
        Tile($"poster_{id}", "tour/poster", ("picture", $"pictures/posters/{id}"), ("name", name), ("color", color));

    private string Guest(string id, string title, string invitation, string icon, string template, params (string Symbol, string Text)[] symbols)
    {
        Screen(id, title, "On tour", template, [], scrolls: false, symbols);
        return Tile($"play_{id}", "notice", Notice(title, invitation, icon, "", $"DownloadableScene/{id}"));
    }
}
