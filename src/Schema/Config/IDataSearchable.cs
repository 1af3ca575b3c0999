namespace QV.Config;

/// <summary>A record that can be found by keywords such as "skill:ember_rain" or "effect:damage".</summary>
public interface IDataSearchable
{
    void AddTerms(ISet<string> matchingTerms);
}
