// What is only guessed at: one colour, hardly lighter on the side of the sun, that fades into the cloud at its foot.
#vertex
uniform vec4 Tint;
out vec3 tone;
void vertex() {
  vec3 p = world(position);
  place(p);
  tone = mix(vec3(.56, .66, .82), Tint.rgb, smoothstep(-.3, .8, p.y)) * (.9 + .2*max(0., dot(turned(normal), _GSun.xyz)));
}

#fragment
in vec3 tone;
void fragment() { pixel = vec4(tone, 1.); }
