using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>
/// Parses formulas such as "ATK * 2.5 + $charge * 10". Names are stats; "$id" is a variable, and "default($id)"
/// its initial value. The functions are floor, round, ceil and rand.
/// </summary>
public static class Formula
{
    private const double MinusOne = -1;

    /// <summary>The power operator. It has a higher precedence than a sign.</summary>
    private const char Power = '^';

    private static readonly Dictionary<char, ExprOp> Operators = new()
    {
        ['+'] = ExprOp.Add, ['-'] = ExprOp.Sub, ['*'] = ExprOp.Mul, ['/'] = ExprOp.Div, [Power] = ExprOp.Exp,
    };

    private static readonly Dictionary<string, ExprOp> Functions = new()
    {
        ["floor"] = ExprOp.Floor, ["round"] = ExprOp.Round, ["ceil"] = ExprOp.Ceil, ["rand"] = ExprOp.Rand, ["default"] = ExprOp.Default,
    };

    private static readonly Dictionary<string, ExprOp> Statistics =
        Enum.GetValues<ExprOp>().Where(op => op is > ExprOp.Constant and < ExprOp.Literal).ToDictionary(op => op.ToString());

    /// <exception cref="FormatException">The formula is invalid. The message has the position.</exception>
    public static Expression Parse(string text)
    {
        var terms = new List<ExprTerm>();
        var open = 0;
        // A sign and its operand get their own brackets. This stack has the bracket depth of each open sign.
        var signs = new Stack<int>();
        var needsValue = true;
        for (var at = 0; at < text.Length;)
        {
            var c = text[at];
            if (char.IsWhiteSpace(c)) at++;
            else if (c == ')')
            {
                if (needsValue) throw Wrong(at);
                CloseSigns();
                if (--open < 0) throw Wrong(at);
                terms.Add(new(ExprOp.Close));
                at++;
            }
            else if (!needsValue)
            {
                if (c != Power) CloseSigns();
                terms.Add(new(Operators.TryGetValue(c, out var op) ? op : throw Wrong(at)));
                needsValue = true;
                at++;
            }
            else if (c == '(')
            {
                open++;
                terms.Add(new(ExprOp.Open));
                at++;
            }
            else if (c == '-')
            {
                signs.Push(open);
                terms.AddRange([new(ExprOp.Open), Number(MinusOne), new(ExprOp.Mul)]);
                at++;
            }
            else if (char.IsAsciiDigit(c) || c == '.')
            {
                var word = Word(text, at, static c => char.IsAsciiDigit(c) || c == '.');
                terms.Add(Number(double.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(at)));
                needsValue = false;
                at += word.Length;
            }
            else if (c == '$')
            {
                var id = Word(text, at + 1, IsLetter);
                // The function and bracket of "default($id)" were added already.
                if (terms is [.., { Stat: ExprOp.Default }, { Stat: ExprOp.Open }]) terms.Add(Literal(id));
                else terms.AddRange([new(ExprOp.Var), new(ExprOp.Open), Literal(id), new(ExprOp.Close)]);
                needsValue = false;
                at += id.Length + 1;
            }
            else
            {
                var word = Word(text, at, IsLetter);
                if (Functions.TryGetValue(word, out var function))
                {
                    if (at + word.Length >= text.Length || text[at + word.Length] != '(') throw Wrong(at);
                    terms.Add(new(function));
                }
                else
                {
                    if (!Statistics.TryGetValue(word, out var statistic)) throw Wrong(at, Guess.For(word, Statistics.Keys.Concat(Functions.Keys)));
                    terms.Add(new(statistic));
                    needsValue = false;
                }
                at += word.Length;
            }
        }
        if (needsValue || open != 0) throw Wrong(text.Length);
        CloseSigns();
        return new(terms);

        void CloseSigns()
        {
            while (signs.TryPeek(out var around) && around == open)
            {
                signs.Pop();
                terms.Add(new(ExprOp.Close));
            }
        }

        FormatException Wrong(int at, string hint = "") => new($"the formula \"{text}\" can't be read from \"{text[at..]}\" on{hint}");
    }

    private static ExprTerm Number(double value) => new(ExprOp.Constant) { Constant = value };
    private static ExprTerm Literal(string id) => new(ExprOp.Literal) { Literal = id };
    private static bool IsLetter(char c) => char.IsAsciiLetterOrDigit(c) || c == '_';
    private static string Word(string text, int from, Func<char, bool> belongs) => string.Concat(text.Skip(from).TakeWhile(belongs));
}
