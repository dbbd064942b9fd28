namespace GameSound.Synth;

/// <summary>A struck body: each partial is a decaying sine, made by a two-sample recurrence.</summary>
static class Bell
{
    const double Silence = 1e-5;

    public static void Play(Layer layer, double pitch, double velocity, Span<float> output)
    {
        foreach (var partial in layer.Partials.Split(','))
        {
            if (Array.ConvertAll(partial.Split(':'), Settings.Number) is not [var ratio, var gain, var decay])
                throw new FormatException($"a partial needs ratio:gain:decay, not '{partial}'");
            var angle = 2 * Math.PI * pitch * ratio / StereoBuffer.Rate;
            if (angle > 2.6)
                continue;
            var fade = Voice.FadeFactor(layer.Decay * decay);
            var feedback = 2 * fade * Math.Cos(angle);
            var strength = gain * Math.Pow(velocity, Math.Min(2, ratio * 0.25));
            double last = 0, now = strength * Math.Sin(angle);
            for (var i = 0; i < output.Length; i++)
            {
                output[i] += (float)now;
                (last, now) = (now, feedback * now - fade * fade * last);
                if (i % 1024 == 0 && Math.Abs(now) + Math.Abs(last) < Silence)
                    break;
            }
        }
    }
}
