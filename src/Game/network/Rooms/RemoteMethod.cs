/*
 * Wraps one callable method for checking and invoking. The constructor splits off a trailing
 * MessageInfo and prepares a Parameter for the rest; Accepts then tests a call's arguments against
 * these, and Invoke adds the MessageInfo back. Invoke does no checks itself, so Accepts has to
 * come first.
 */
namespace Marchwyn.Network;

using System.ComponentModel.DataAnnotations;
using System.Reflection;

/// <summary>A method that other clients may call, with its reflection data prepared once.</summary>
internal sealed class RemoteMethod
{
    private readonly MethodInvoker invoker;
    private readonly Parameter[] parameters;
    private readonly bool takesMessageInfo;

    public RemoteMethod(MethodInfo method, Sender from)
    {
        From = from;
        invoker = MethodInvoker.Create(method);
        var declared = method.GetParameters();
        // Without parameters LastOrDefault gives null, and the comparison is false.
        takesMessageInfo = declared.LastOrDefault()?.ParameterType == typeof(MessageInfo);
        // For (int, string, MessageInfo) two parameters remain, so a caller must send exactly two
        // arguments.
        parameters = Array.ConvertAll(takesMessageInfo ? declared[..^1] : declared, static info => new Parameter(info));
    }

    public Sender From { get; }

    /// <summary>
    /// The length is compared first because FindWrongArgument indexes the arguments by parameter
    /// position.
    /// </summary>
    public bool Accepts(object?[] arguments) =>
        arguments.Length == parameters.Length && FindWrongArgument(arguments) < 0;

    /// <summary>Says why the arguments are not accepted.</summary>
    public string DescribeMistake(object?[] arguments)
    {
        if (arguments.Length != parameters.Length)
            return $"it takes {parameters.Length} arguments, not {arguments.Length}";
        // Call this method only after Accepts has returned false; otherwise the index here is -1
        // and the next access throws.
        int wrong = FindWrongArgument(arguments);
        // a text from outside has no place in the log
        string value = arguments[wrong] switch
        {
            null => "null",
            ValueType number => $"{number}",
            var other => $"a {other.GetType().Name}",
        };
        return $"its {parameters[wrong].Name} can't be {value}";
    }

    /// <summary>
    /// The info goes last, in a new array, to match the declared order; without it the call's own
    /// array is passed on.
    /// </summary>
    public void Invoke(object target, object?[] arguments, in MessageInfo info) =>
        invoker.Invoke(target, new Span<object?>(takesMessageInfo ? [.. arguments, info] : arguments));

    private int FindWrongArgument(object?[] arguments)
    {
        for (int i = 0; i < parameters.Length; i++)
        {
            if (!parameters[i].Accepts(arguments[i]))
                return i;
        }
        return -1;
    }

    private sealed class Parameter(ParameterInfo info)
    {
        private readonly Type type = info.ParameterType;
        /// <summary>
        /// A parameter without nullable annotations has the state Unknown, so null is refused for
        /// it too.
        /// </summary>
        private readonly bool isNullable =
            new NullabilityInfoContext().Create(info).WriteState == NullabilityState.Nullable;
        private readonly ValidationAttribute[] validators = [.. info.GetCustomAttributes<ValidationAttribute>()];

        public string? Name => info.Name;

        public bool Accepts(object? argument)
        {
            if (argument is null)
                return isNullable;
            // No conversion takes place: a long is refused for an int parameter. An enumeration
            // arrives as its underlying number. For Sender, an int 2 passes, an int 3 is not
            // defined, and a byte 2 has the wrong type.
            bool hasType = type.IsEnum
                ? Enum.GetUnderlyingType(type) == argument.GetType() && Enum.IsDefined(type, argument)
                : type == argument.GetType();
            if (!hasType)
                return false;
            foreach (var validator in validators)
            {
                if (!validator.IsValid(argument))
                    return false;
            }
            return true;
        }
    }
}
