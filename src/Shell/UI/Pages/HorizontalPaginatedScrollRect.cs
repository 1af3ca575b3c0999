using Vantorial.Engine;

namespace QV;

/// <summary>A pager whose pages are side by side.</summary>
public class HorizontalPaginatedScrollRect() : PaginatedScrollRect(Axis.Horizontal);
